#pragma once

#include <span>

class Battle;

// One step of a transition, at its time in seconds. Without a step it is where the start may be held back:
// what follows keeps its distance to the moment in which the last hold goes.
struct Beat {
    float at;
    void (*step)(Battle&);
};
using Transition = std::span<const Beat>;

// The ways into a battle. Each sets the field up for the mode that has begun, and ends with the fight.
namespace Transitions {

bool LiftsCover(const Beat& beat);

extern const Transition FirstStage, NextStage, NextArea, AfterDefeat;
extern const Transition IntoDungeon, IntoDuel, IntoRaid, IntoArcade, IntoTower;
extern const Transition BeforeNight, IntoNight;  // the map is chosen between the two

}  // namespace Transitions
