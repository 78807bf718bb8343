#pragma once

#include <array>
#include <vector>

#include "combat/battlefield.h"

class HpBar;
class Object;
class SkeletonData;
class TraceTarget;

// The health bars over the hero and the monsters. A monster's bar moves up if it would touch the hero's. A
// common monster's bar is hidden where it would cover the hero or another bar, or lie behind a panel. A
// larger monster's bar stays in view. In a duel the bars are at the top of the screen instead.
class FighterBars {
public:
    // Creates all bars, in the interface's layers for monsters and for the hero.
    FighterBars(Object& monsterLayer, Object& heroLayer, const Fighter& hero);
    void Follow(const Fighter& fighter);
    void Show(const Fighter& fighter);
    void Step();  // Needs the fighters' positions of this frame.
    void HideAll();
    float TopOf(const Fighter& monster);  // The upper end of its bar, in units above its feet.

private:
    struct Bar {
        HpBar* bar = nullptr;
        TraceTarget* trace = nullptr;
        const SkeletonData* figure = nullptr;  // The figure whose height is known.
        float headHeight = 0;                  // Units from its feet to the top of its head.
    };
    bool IsFree(const Rect& area) const;  // No other bar and no panel is there.
    float HeadHeight(const Fighter& monster);
    float BarHeight(const Fighter& monster);      // Units above its feet. Ignores the hero's bar.
    float FreeBarHeight(const Fighter& monster);  // The same, but higher if it would touch the hero's bar.

    const Fighter& hero_;
    std::array<Bar, Battlefield::HeroSlot + 1> bars_;
    std::vector<Rect> occupiedAreas_;  // The areas of panels and visible bars.
};
