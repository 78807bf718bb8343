#pragma once

#include <vector>

#include "engine/scene/tween.h"
#include "ui/screens/game_screen.h"

class Avatar;
class Image;
class Particles;

// The helicopter that brings the hero into a night and back. The player only watches: NightScreen plays and
// awaits one scene after the other.
class NightFlight : public GameScreen {
public:
    ~NightFlight() override;
    void Bind(Binder& bind) override;

    Routine Darken();
    Routine TakeOff();  // Fades in the night sky, where the helicopter arrives and hovers.
    Routine FlyOut();   // Flies on and fades to black.
    Routine LetDown();  // Lowers the hero to the field on a rope. He fires a signal flare.
    Routine PickUp();   // Pulls the hero up from the field.

private:
    void Closed() override;
    bool ConfirmClose() override { return false; }

    void ShowCraft(bool inTheSky);       // Otherwise it is over the field.
    void Drift(float progress);          // Moves the clouds and sways the helicopter.
    Vec2 OnScreen(Vec2 position) const;  // Converts a position on the field to the canvas.
    void HangRope(float length);         // In units of the field.
    Routine Hover(Vec2 position, float ropeLength);

    Object *sky_ = nullptr, *craft_ = nullptr, *sway_ = nullptr, *rope_ = nullptr;
    Image *stars_ = nullptr, *dark_ = nullptr;
    Avatar* passenger_ = nullptr;
    Particles* flare_ = nullptr;
    std::vector<Image*> clouds_;
    std::vector<float> heights_;
    Tween drifting_;
};
