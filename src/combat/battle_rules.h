#pragma once

// The rules of a fight that differ between the kinds of battle.
struct BattleRules {
    bool duel = false;  // The enemy side is another hero.

    bool pushes = true;  // Knock-backs and pulls affect enemies.
    bool stuns = true;
    bool movable = true;  // Knock-backs and pulls affect anybody at all.
    bool slowsInPause = false;

    bool endlessReach = false;
    bool flashes = true;
    bool winces = false;  // Monsters that can't die play their "damage" clip instead of flashing.
    // If false, a hero without health stays on its feet, and OnHeroDefeated is called.
    bool heroDies = true;

    // Another preset can be selected, and the switch for automatic skills is saved.
    bool ownSkills = false;
    bool startsAutomatic = false;  // Skills are used automatically, whatever the player has selected.
    bool pickedSkills = false;     // The hero starts without skills and gets them during the battle.
};
