#pragma once

#include <string_view>

#include "engine/base/geometry.h"
#include "engine/base/hold.h"
#include "engine/scene/ref.h"
#include "engine/scene/tween.h"

class Hero;

// The hero in a screen's hands, between its battle's Ready and its start or after its end. He goes where he
// is put, also above the field, and shows what he is told to, while his pets stay away. Then he stands where
// the screen has left him, and they are back.
//
//     HeroActor hero;
//     hero.Play("rope", true);
//     hero.Glide({0, 20}, {0, 0}, 1.5f).With(Ease::OutCirc);
//     co_await Seconds(1.5f);
class HeroActor {
public:
    HeroActor();
    ~HeroActor();
    HeroActor(const HeroActor&) = delete;
    HeroActor& operator=(const HeroActor&) = delete;

    void MoveTo(Vec2 place);
    Tween Glide(Vec2 from, Vec2 to, float seconds);
    void Play(std::string_view clip, bool loop);

private:
    void Ground(bool stands);  // the ring and the shadow below him

    Ref<Hero> hero_;
    Hold alone_;
};
