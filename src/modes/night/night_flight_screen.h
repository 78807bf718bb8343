#pragma once

#include <vector>

#include "engine/scene/tween.h"
#include "ui/screens/game_screen.h"

class Avatar;
class Image;
class Particles;

// The helicopter that brings the hero into a night and back. The player only watches: NightScreen awaits
// the routines below one after the other.
class NightFlightScreen : public GameScreen {
public:
    ~NightFlightScreen() override;
    void Bind(Binder& bind) override;

    Routine FadeToBlack();
    Routine FlyIntoSky();   // Fades in the night sky, where the helicopter arrives and hovers.
    Routine FlyOutOfSky();  // Flies on and fades to black.
    Routine LowerHero();    // Lowers the hero to the field on a rope. He fires a signal flare.
    Routine PickUpHero();   // Pulls the hero up from the field.

private:
    void Closed() override;
    bool ConfirmClose() override { return false; }

    void ShowHelicopter(bool inTheSky);       // Shows it in the sky or over the field.
    void AnimateSky(float progress);          // Moves the clouds and sways the helicopter.
    Vec2 FieldToCanvas(Vec2 position) const;  // Converts a position on the field to the canvas.
    void SetRopeLength(float length);         // In units of the field.
    Routine ArriveAndDropRope(Vec2 position, float ropeLength);

    Object *sky_ = nullptr, *helicopter_ = nullptr, *sway_ = nullptr, *rope_ = nullptr;
    Image *stars_ = nullptr, *blackScreen_ = nullptr;
    Avatar* passenger_ = nullptr;
    Particles* flare_ = nullptr;
    std::vector<Image*> clouds_;
    std::vector<float> cloudHeights_;
    Tween skyTween_;
};
