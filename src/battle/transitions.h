#pragma once

#include <span>

class Battle;

// One step of a transition, at a time in seconds. At a step without an action, the mode can hold back the
// start of the fight, and with it all later steps.
struct TransitionStep {
    float time;
    void (*action)(Battle&);
};
using Transition = std::span<const TransitionStep>;

// The transitions into a battle. Each but BeforeNight sets up the field for the new mode and ends with the
// start of the fight.
namespace Transitions {

bool HidesBlackScreen(const TransitionStep& step);

extern const Transition FirstStage, NextStage, NextArea, AfterDefeat;
extern const Transition IntoDungeon, IntoDuel, IntoRaid, IntoArcade, IntoTower;
// The first one only clears the field. Then the player chooses the map, and the second one follows.
extern const Transition BeforeNight, IntoNight;

}  // namespace Transitions
