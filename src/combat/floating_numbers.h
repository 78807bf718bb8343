#pragma once

#include <string>
#include <vector>

#include "combat/rank.h"
#include "engine/base/big_int.h"
#include "engine/base/geometry.h"

class Label;
class Object;

// Shows damage and healing as numbers that rise above the fighters. They are on three layers of the battle's
// canvas; a missing layer shows none.
class FloatingNumbers {
public:
    // The kind of hit that a number shows.
    struct HitInfo {
        bool critical = false;
        bool extra = false;     // The number is extra damage, by Hit::extraRate.
        bool absorbed = false;  // A shield has stopped at least a part of it, or the fighter is untouchable.
        int recentHits = 0;     // Hits on the same fighter within this second.
    };

    // Creates hidden texts on the layers.
    void CreateTexts(Object* monsters, Object* hero, Object* extra);

    void ShowDamage(Rank rank, Vec2 feet, const BigInt& damage, HitInfo info);
    void ShowHeal(Rank rank, Vec2 feet, const BigInt& points);
    void Step(float dt);

    bool enabled = false;

private:
    struct Text {
        Object* object;
        Label* label;
        Vec2 start;
        float startScale = 0;
        float age = 0;
    };
    struct Layer {
        Object* object = nullptr;
        std::vector<Text> texts;
        size_t shownCount = 0;  // How many texts are visible. They come first in the list.
    };
    struct NumberStyle {
        Color color;
        float size;
        float startScale = 0.4f;
        Color outline{0.12f, 0.09f, 0.16f, 1};
    };
    static void HideText(Layer& layer, size_t index);
    void Show(Layer& layer, const NumberStyle& style, std::string text, Vec2 position);

    Layer monsters_, hero_, extra_;
};
