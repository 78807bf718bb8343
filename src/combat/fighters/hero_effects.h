#pragma once

#include "engine/base/geometry.h"

class Binder;
class FightSounds;
class Hero;
class Object;
class Particles;
class SpriteView;

// Shows and plays the effects around a hero: the ring at his feet, the cut of his blade, his shield, and his
// passive skills. They don't change the fight.
class HeroEffects {
public:
    // The reason for the extra damage of the next basic attack: enough attacks by the hero, or enough hits on
    // him.
    enum class AttackExtra { None, Combo, Revenge };

    void Bind(Binder& bind);
    void Join(const Hero& hero, FightSounds& sounds);

    void Enter() { nextCutIsSecond_ = false; }  // Called when the hero enters the field.
    void PlaySwing();                           // Called when an attack begins.
    void PlayCut(Vec2 target);                  // Called when the attack hits.
    void SetNextAttackExtra(AttackExtra extra) { nextAttackExtra_ = extra; }
    void PlayHeal();
    void PlayHaste();
    void PlaySurge();                // Shows that a passive skill's effects are multiplied.
    void DrawInFront(bool inFront);  // Draws the hero in front of all pictures of skills.
    void Step(float dt);

private:
    const Hero* hero_ = nullptr;
    FightSounds* sounds_ = nullptr;
    Object* cutPivot_ = nullptr;  // The parent of all cuts, which rotates and scales them.
    SpriteView* ring_ = nullptr;
    Particles *cut_ = nullptr, *secondCut_ = nullptr, *goldCut_ = nullptr, *pinkCut_ = nullptr;
    Particles *shield_ = nullptr, *shieldBreak_ = nullptr, *heal_ = nullptr, *haste_ = nullptr,
              *surge_ = nullptr;
    Particles* cornered_ = nullptr;  // Plays while he is stronger because he is wounded.
    Particles* revenge_ = nullptr;   // Plays on his blade while the next attack has AttackExtra::Revenge.
    bool alternatesCuts_ = false;    // Shows his two cuts in turn.
    bool nextCutIsSecond_ = false;
    int weaponBone_ = -1, weaponSlot_ = -1, eyesSlot_ = -1;
    AttackExtra nextAttackExtra_ = AttackExtra::None;
};
