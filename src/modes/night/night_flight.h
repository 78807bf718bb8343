#pragma once

#include <vector>

#include "engine/scene/tween.h"
#include "ui/screens/game_screen.h"

class Avatar;
class Image;
class Particles;

// The helicopter that brings the hero into a night and out of it. The player only looks on: a screen waits
// for one part after the other.
class NightFlight : public GameScreen {
public:
    ~NightFlight() override;
    void Bind(Binder& bind) override;

    Routine Darken();   // over whatever is open
    Routine TakeOff();  // from the dark through the night sky, where it hovers then
    Routine FlyOut();   // on into the dark
    // Play on the field. LetDown brings the hero down on the rope, and he sends a signal up; PickUp fetches
    // him where he stands.
    Routine LetDown();
    Routine PickUp();

private:
    void Closed() override;
    bool ConfirmClose() override { return false; }

    void ShowCraft(bool inTheSky);         // else over the field
    void Drift(float part);                // clouds pass, and the helicopter sways
    Vec2 OnScreen(Vec2 field) const;       // returns where a place of the field is on the canvas
    void HangRope(float length);           // in the field's units, as in Hover
    Routine Hover(Vec2 over, float rope);  // comes there, and lets down a rope of that length

    Object *sky_ = nullptr, *craft_ = nullptr, *sway_ = nullptr, *rope_ = nullptr;
    Image *stars_ = nullptr, *dark_ = nullptr;
    Avatar* passenger_ = nullptr;
    Particles* flare_ = nullptr;
    std::vector<Image*> clouds_;
    std::vector<float> heights_;  // of the clouds
    Tween drifting_;
};
