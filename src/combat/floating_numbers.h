#pragma once

#include <string>
#include <vector>

#include "combat/creature_class.h"
#include "engine/base/big_int.h"
#include "engine/base/geometry.h"

class Label;
class Object;

// The numbers that rise over fighters. They lie on three layers of the battle's canvas; a layer that isn't
// there shows none.
class FloatingNumbers {
public:
    // Fills the layers with hidden texts.
    void Fill(Object* monsters, Object* hero, Object* additional);

    void ShowDamage(eCreatureClass cls, Vec2 v2pos, const BigInt& biatkdam, bool bcrt, bool addDam,
                    bool babsor, int hitCount);
    void ShowHeal(eCreatureClass cls, Vec2 v2pos, const BigInt& biheal);
    void Step(float dt);

    bool bOnDamageText = false;
    float damageOffset = 0.5f;  // more height for each hit of the same second

private:
    struct Text {
        Object* object;
        Label* label;
        Vec2 start;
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
    };
    static Vec2 FreePlace(const Layer& layer, Vec2 place, Vec2 room);
    void Show(Layer& layer, const Look& look, std::string text, Vec2 at);

    Layer monsters_, hero_, additional_;
};
