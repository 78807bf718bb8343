#pragma once

#include <array>
#include <vector>

#include "combat/battlefield.h"

class HpBar;
class Object;
class SkeletonData;
class TraceTarget;

// The health bars over the hero and the monsters. A common monster's bar is hidden where it would lie on the
// hero, on another bar or under a panel. That of a larger one moves off the hero's bar and stays in view.
// Duelists have theirs at the top of the screen.
class FighterBars {
public:
    FighterBars(Object& monsters, Object& heroes, const Fighter& hero);  // fills both layers
    void Follow(const Fighter& fighter);
    void Show(const Fighter& fighter);
    void Step();  // after the fighters have walked
    void HideAll();
    float TopOf(const Fighter& monster);  // with its bar, in units above its feet

private:
    struct Bar {
        HpBar* bar = nullptr;
        TraceTarget* trace = nullptr;
        const SkeletonData* figure = nullptr;  // that was measured
        float height = 0;                      // of its head, in units
    };
    bool IsFree(const Rect& place) const;  // of other bars and of panels
    float HeadOf(const Fighter& monster);
    float OverHead(const Fighter& monster);  // where the bar stands, unless the hero's is there
    float HeightOf(const Fighter& monster);

    const Fighter& hero_;
    std::array<Bar, Battlefield::Hero + 1> bars_;
    std::vector<Rect> taken_;  // by panels and by the bars that are shown
};
