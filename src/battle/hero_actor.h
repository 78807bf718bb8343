#pragma once

#include <string_view>

#include "engine/base/geometry.h"
#include "engine/base/hold.h"
#include "engine/scene/ref.h"
#include "engine/scene/tween.h"

class Hero;

// Lets a screen move and animate the hero, before the start of its battle or after the end. Meanwhile his
// pets and his robot are hidden. Afterwards he stays where the screen has moved him.
//
//     HeroActor hero;
//     hero.Play("rope");
//     hero.Glide({0, 20}, {0, 0}, 1.5f).SetEase(Ease::OutCirc);
//     co_await Seconds(1.5f);
class HeroActor {
public:
    HeroActor();
    ~HeroActor();
    HeroActor(const HeroActor&) = delete;
    HeroActor& operator=(const HeroActor&) = delete;

    void MoveTo(Vec2 position);
    Tween Glide(Vec2 from, Vec2 to, float seconds);
    void Play(std::string_view clip);  // Repeats it.

private:
    // Shows or hides the ring and the shadow below the hero.
    void ShowShadow(bool shown);

    Ref<Hero> hero_;
    Hold hiddenFollowers_;
};
