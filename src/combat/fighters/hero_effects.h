#pragma once

#include "engine/base/geometry.h"

class Binder;
class FightSounds;
class Hero;
class Object;
class Particles;
class SpriteView;

// What one sees and hears around a hero: the ring at his feet, the cut of his blade, his shield, and the
// signs of his passive skills. It changes nothing of the fight.
class HeroEffects {
public:
    enum class Extra { None, Again, Revenge };  // what the next blow has on top

    void Bind(Binder& bind);
    void Join(const Hero& hero, FightSounds& sounds);

    void Enter() { secondCut_ = false; }
    void Swing();           // a blow begins …
    void Cut(Vec2 target);  // … and lands
    void Charge(Extra extra) { extra_ = extra; }
    void Heal();
    void Haste();
    void Surge();             // a passive skill counts several times from now on
    void StandOut(bool out);  // he is drawn before all pictures of skills
    void Step(float dt);

private:
    const Hero* hero_ = nullptr;
    FightSounds* sounds_ = nullptr;
    Object* aim_ = nullptr;  // turns the cuts below it
    SpriteView* ring_ = nullptr;
    Particles *cut_ = nullptr, *cutAgain_ = nullptr, *goldCut_ = nullptr, *pinkCut_ = nullptr;
    Particles *shield_ = nullptr, *shieldBreak_ = nullptr, *heal_ = nullptr, *haste_ = nullptr,
              *surge_ = nullptr;
    Particles *cornered_ = nullptr, *revenge_ = nullptr;
    bool alternates_ = false;  // his two cuts are seen in turn
    bool secondCut_ = false;   // is the next one
    int weaponBone_ = -1, weaponSlot_ = -1, eyesSlot_ = -1;
    Extra extra_ = Extra::None;
};
