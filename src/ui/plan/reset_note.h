#pragma once

#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"

// Makes its label tell, by the player's own clock, when everything daily begins anew, or with
// set.weekly="true" everything weekly.
class ResetNote : public Component, public PlayListener {
public:
    void Bind(Binder& bind) override;
    void Shown() override { Tell(); }
    void LanguageChanged() override { Tell(); }

private:
    void Tell();

    bool weekly_ = false;
};
