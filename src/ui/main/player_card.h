#pragma once

#include "data/store/changes.h"
#include "engine/scene/component.h"

class Image;
class Label;

// Who plays: name, title, icon and level in the corner of the main screen.
class PlayerCard : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;

    void SetName();
    void SetTitle(int id);
    void SetIcon(int id);
    void SetLevel();

private:
    Label *txtMainName = nullptr, *txtMainTitle = nullptr, *txtMainLv = nullptr;
    Image* imgMainIcon = nullptr;
    Listening levelUp_;
};
