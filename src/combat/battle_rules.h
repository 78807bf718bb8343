#pragma once

// All that the fight wants to know about the kind of battle that runs.
struct BattleRules {
    bool duel = false;  // the enemy side is another hero

    bool pushes = true;         // knock-backs and pulls reach the enemy side
    bool stuns = true;          // stuns do
    bool movable = true;        // anybody at all can be knocked back or pulled
    bool slowsInPause = false;  // slows take hold while the battle pauses

    bool endlessReach = false;  // monsters strike from wherever they stand
    bool flashes = true;        // fighters light up when they are hit
    bool winces = false;        // an undying monster plays its "damage" clip instead
    bool heroDies = true;       // else a hero without health stays on its feet, and the battle is told

    bool ownSkills = false;        // skill sets can be switched, and the automatic switch is saved
    bool startsAutomatic = false;  // skills are used by themselves, whatever the player chose
    bool pickedSkills = false;     // the hero comes without skills and picks them on the way
};
