#pragma once

#include "engine/scene/component.h"
#include "store/changes.h"
#include "ui/kit/scene_singleton.h"

class Image;
class Label;

// The player's name, title, icon and level in the corner of the main layer.
class PlayerPlate : public Component, public SceneSingleton<PlayerPlate> {
public:
    static void Refresh();  // Must be called when the name, title or icon has changed.

    void Bind(Binder& bind) override;
    void Started() override;

private:
    Label *name_ = nullptr, *title_ = nullptr, *level_ = nullptr;
    Image* icon_ = nullptr;
    ListenerGuard levelUpListener_;
};
