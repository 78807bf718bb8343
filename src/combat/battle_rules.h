#pragma once

// The rules of a fight that differ between the kinds of battle.
struct BattleRules {
    bool duel = false;  // The enemy side is another hero.

    bool enemiesCanBePushed = true;  // Knock-backs and pulls affect enemies.
    bool enemiesCanBeStunned = true;
    bool fightersCanBePushed = true;  // Knock-backs and pulls affect anybody at all.
    bool slowsApplyInPause = false;   // Fighters can be slowed while the battle is paused, too.

    bool monstersHaveUnlimitedRange = false;
    bool fightersFlashOnHit = true;
    // Monsters that can't die play their "damage" clip instead of flashing.
    bool undyingPlayHitReaction = false;
    // If false, a hero without health loses the battle without dying.
    bool heroCanDie = true;

    // The player can select another set of skills, and the switch for automatic skills is saved.
    bool canChangeSkillSettings = false;
    // Skills are used automatically at first, whatever the player has selected.
    bool startsWithAutoSkills = false;
    bool skillsFromCards = false;  // The hero starts without skills and gets them during the battle.
};
