/*
 * Holds one bar per battlefield place, made once by the constructor. A fighter's Place() is the
 * index of the bar that Follow and Show use.
 */
#pragma once

#include <array>

#include "combat/battlefield.h"

class HpBar;
class Object;
class QZTraceTarget;

// The health bars over all fighters.
class FighterBars {
public:
    explicit FighterBars(Object& layer);  // fills it
    void Follow(const CreatureBase& fighter);
    void Show(const CreatureBase& fighter, float left);
    void HideAll();

private:
    struct Bar {
        HpBar* bar = nullptr;
        QZTraceTarget* trace = nullptr;
    };
    std::array<Bar, Battlefield::Places> bars_;
};
