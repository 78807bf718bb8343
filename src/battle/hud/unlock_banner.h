#pragma once

#include <deque>

#include "engine/scene/component.h"
#include "ui/kit/scene_singleton.h"

class Image;
class Label;

// Shows what the first victory in a stage has unlocked, with a button that opens it. Banners are shown one
// after the other, and only in the stages. Who has found a new dungeon by himself needs no banner for it.
class UnlockBanner : public Component, public SceneSingleton<UnlockBanner> {
public:
    static void Announce(int clearedStage);  // The banner appears some seconds later.
    static void CloseAll();

    void Bind(Binder& bind) override;
    void Frame() override;

private:
    void ShowFirst();
    void Close();
    void Go();

    Object* banner_ = nullptr;
    Image* picture_ = nullptr;
    Label *title_ = nullptr, *text_ = nullptr;
    std::deque<size_t> queue_;  // Indexes in the table of unlocks. The first one is shown.
    double steeredAt_ = 0;      // When the player last steered the hero, in real seconds.
};
