#pragma once

#include <deque>

#include "engine/scene/component.h"
#include "ui/kit/scene_singleton.h"

class Image;
class Label;

// Tells what the first win of a stage has opened, with a button that leads there. One that comes while
// another still shows waits for its turn, and all wait for the end of a side battle.
class UnlockBanner : public Component, public SceneSingleton<UnlockBanner> {
public:
    static void Announce(int clearedStage);  // a little later, if that stage opens anything

    void Bind(Binder& bind) override;
    void Frame() override;

private:
    void ShowSoon(size_t row);
    void ShowFirst();
    void ShowNext();
    void Close();
    void Go();

    Object* banner_ = nullptr;
    Image* picture_ = nullptr;
    Label *title_ = nullptr, *text_ = nullptr;
    std::deque<size_t> waiting_;  // rows of the table; the first one shows
    bool seen_ = false;           // that one
};
