#pragma once

#include <utility>

#include "engine/scene/tween.h"

class SpriteView;

// Darkens the field as long as a skill wants it. Several may; it lifts with the last one.
class SkillShade {
public:
    explicit SkillShade(SpriteView& srSkillFade) : srSkillFade(srSkillFade) {}

    // One skill's wish, which ends with this object or by Release.
    class Held {
    public:
        Held() = default;
        explicit Held(SkillShade& shade) : shade_(&shade), round_(shade.round_) { shade.Change(1); }
        Held(Held&& other) noexcept : shade_(std::exchange(other.shade_, nullptr)), round_(other.round_) {}
        Held& operator=(Held&& other) noexcept {
            std::swap(shade_, other.shade_);
            std::swap(round_, other.round_);
            return *this;
        }
        ~Held() { Release(); }
        void Release() {
            SkillShade* shade = std::exchange(shade_, nullptr);
            if (shade && shade->round_ == round_) shade->Change(-1);
        }

    private:
        SkillShade* shade_ = nullptr;
        int round_ = 0;
    };
    void Lift();  // for all: a battle has ended

private:
    void Change(int by);
    void Fade(float alpha);

    SpriteView& srSkillFade;
    Tween fade_;
    int iFadeCnt = 0;
    int round_ = 0;  // holds from before the last Lift are void
};
