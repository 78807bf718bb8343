#pragma once

#include <memory>
#include <string>

#include "assets/looks/hero_looks.h"
#include "engine/draw/drawable.h"
#include "engine/scene/tween.h"

class Dresser;
class SkeletonView;

// A figure on a screen, by default the player's hero. It is as large as fits its rectangle, stands in the
// middle of the lower edge, and moves even while game time stands still. `color` tints it.
//
//     <object name="avatar" component="Avatar" size="300 340" pivot="0.5 0"/>
//
// set.figure="pet/3" shows another figure, and set.clip="beaten" another resting pose.
class Avatar : public Drawable {
public:
    enum class Gesture {
        Enter,    // Arrives as on the field. Does nothing if set.clip names another resting pose.
        Hop,      // A glowing jump, for something that has grown.
        Pose,     // Shows off: a hero cheers, other figures attack.
        MaskSlip  // The mask slides down and is pushed back.
    };

    Avatar();
    ~Avatar() override;

    void ShowPlayer();                  // Follows the changes of the player's looks.
    void Show(const HeroLooks& looks);  // Shows another player, or looks to try on.
    void ShowFigure(std::string key);   // Figures::Pet(3) and the like. An empty key shows nothing.

    // Afterwards the figure stands or walks again.
    void Play(Gesture gesture);
    void SetWalking(bool walking);
    void Face(bool right);

    SkeletonView& Figure();
    // Returns null unless the figure is a hero.
    const Dresser* HeroDresser() const { return dresser_.get(); }

    void Bind(Binder& bind) override;
    void Shown() override;
    void Draw(Painter& painter) override;

private:
    void SetFigure(std::string key);
    Dresser& SetHeroFigure();
    void PlayRestingClip();
    void Hop();

    Object* stand_ = nullptr;         // The figure's parent, which scales and turns it.
    SkeletonView* figure_ = nullptr;  // Hops on the stand.
    std::unique_ptr<Dresser> dresser_;
    std::string key_;
    static constexpr const char* StandingClip = "idle";
    std::string restingClip_ = StandingClip;
    Rect bounds_;  // Measured when the figure is first drawn.
    Tween hop_;
    bool hasFigure_ = false, isWalking_ = false, facesRight_ = true;
};
