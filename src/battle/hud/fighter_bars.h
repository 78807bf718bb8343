#pragma once

#include <array>

#include "combat/battlefield.h"

class HpBar;
class Object;
class TraceTarget;

// The health bars over all fighters.
class FighterBars {
public:
    explicit FighterBars(Object& layer);  // fills it
    void Follow(const Fighter& fighter);
    void Show(const Fighter& fighter);
    void HideAll();

private:
    struct Bar {
        HpBar* bar = nullptr;
        TraceTarget* trace = nullptr;
    };
    std::array<Bar, Battlefield::Places> bars_;
};
