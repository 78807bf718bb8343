#pragma once

#include <memory>
#include <string>

#include "assets/looks/hero_looks.h"
#include "engine/draw/drawable.h"
#include "engine/scene/tween.h"

class Dresser;
class SkeletonView;

// A figure on a screen: the player's hero unless it is told otherwise. It is as large as fits its rectangle,
// stands in the middle of the lower edge, and moves also while game time stands. `color` tints it.
//
//     <object name="avatar" component="Avatar" size="300 340" pivot="0.5 0"/>
//
// set.figure="pet/3" shows another figure, set.clip="beaten" has it rest in another way.
class Avatar : public Drawable {
public:
    enum class Gesture {
        Enter,    // steps onto the stage, unless he rests in another way than standing
        Hop,      // a glowing jump: something has grown
        Pose,     // shows off what it has just got
        MaskSlip  // the mask slides down and is pushed back
    };

    Avatar();
    ~Avatar() override;

    void ShowPlayer();                  // and follows what the player puts on
    void Show(const HeroLooks& looks);  // another player, or a try-on
    void ShowFigure(std::string key);   // Figures::Pet(3) and the like; nothing for an empty key

    void Play(Gesture gesture);  // once; then it stands or walks on
    void SetWalking(bool walking);
    void Face(bool right);

    SkeletonView& Figure();
    const Dresser* Dressed() const { return dresser_.get(); }  // none unless it shows a hero

    void Bind(Binder& bind) override;
    void Shown() override;
    void Draw(Painter& painter) override;

private:
    void Become(std::string key);
    Dresser& BecomeHero();
    void Rest();
    void Hop();

    Object* stand_ = nullptr;         // scales and turns the figure below it
    SkeletonView* figure_ = nullptr;  // hops on the stand
    std::unique_ptr<Dresser> dresser_;
    std::string key_;
    static constexpr const char* Standing = "idle";
    std::string restingClip_ = Standing;
    Rect bounds_;  // of the figure; measured when it is first drawn
    Tween hop_;
    bool chosen_ = false, walking_ = false, facesRight_ = true;
};
