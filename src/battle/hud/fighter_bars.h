#pragma once

#include <array>

#include "combat/battlefield.h"

class HpBar;
class Object;
class TraceTarget;

// The health bars over the hero and the monsters. In a duel the bars are at the top of the screen instead.
class FighterBars {
public:
    // Creates all bars, in the interface's layers for monsters and for the hero.
    FighterBars(Object& monsterLayer, Object& heroLayer);
    void Follow(const Fighter& fighter);
    void Show(const Fighter& fighter);
    void HideAll();

private:
    struct Bar {
        HpBar* bar = nullptr;
        TraceTarget* trace = nullptr;
    };
    std::array<Bar, Battlefield::HeroSlot + 1> bars_;
};
