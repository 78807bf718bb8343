#pragma once

#include <limits>
#include <string>
#include <vector>

#include "combat/rank.h"
#include "combat/timer.h"
#include "engine/base/big_int.h"
#include "engine/base/geometry.h"

class Label;
class Object;

// The numbers that rise over fighters. They lie on three layers of the battle's canvas; a layer that isn't
// there shows none.
class FloatingNumbers {
public:
    // How a hit went.
    struct Manner {
        bool critical = false;
        bool extra = false;     // the second part of a hit
        bool absorbed = false;  // by a shield or a protection
        int hits = 0;           // that the fighter has taken in this second
    };

    // Fills the layers with hidden texts.
    void Fill(Object* monsters, Object* hero, Object* extra);

    void ShowDamage(Rank rank, Vec2 feet, const BigInt& damage, Manner manner);
    void ShowHeal(Rank rank, Vec2 feet, const BigInt& points);
    void Step(float dt);
    // Keeps them below a height of the screen, in points, as far as they can begin lower on their fighter.
    void KeepBelow(float height);

    bool on = false;
    Vec2 heroFeet;  // the monsters' numbers keep clear of it

private:
    struct Text {
        Object* object;
        Label* label;
        Vec2 start, place;
        float begin = 0;  // its size when it comes
        float age = 0;
    };
    struct Layer {
        Object* object = nullptr;
        std::vector<Text> texts;
        size_t shown = 0;  // the first ones are on the screen
    };
    struct Look {
        Color color;
        float size;
        float begin = 0.4f;
        Color outline{0.12f, 0.09f, 0.16f, 1};
    };
    Vec2 MakeRoom(Layer& layer, Vec2 place, Vec2 room);
    static void Retire(Layer& layer, size_t text);
    Vec2 BesideTheHero(Vec2 at) const;
    void ShowHerosMiss(Vec2 at);
    void Show(Layer& layer, const Look& look, std::string text, Vec2 at);

    Layer monsters_, hero_, extra_;
    float ceiling_ = std::numeric_limits<float>::max();  // the highest place to begin at, on every layer
    Timer herosMiss_;
};
