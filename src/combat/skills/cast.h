#pragma once

#include <list>

#include "combat/dispatch.h"
#include "combat/skills/bomb.h"
#include "combat/skills/cast_buffs.h"
#include "combat/skills/cast_pictures.h"
#include "combat/skills/shot.h"
#include "combat/skills/skill_sounds.h"
#include "combat/skills/summon.h"
#include "engine/base/hold.h"

class Particles;

// Plays a skill once, and is then reused. It runs the steps of the skill's file and owns everything that they
// create, so that nothing outlives it.
class Cast {
public:
    Cast(Combat& combat, Side side, const SkillFile& file, Object& parent, SkillSounds& sounds);
    Cast(const Cast&) = delete;

    void Start(const SkillPower& power, int damageBonusRate, const Fighter& target);
    void Step(float dt);
    void Stop();  // Also removes all pictures. A step may call this.
    void DismissSummons();
    void SetOpacity(float opacity) { pictures_.SetOpacity(opacity); }
    bool Playing() const { return playing_; }
    int SummonCount() const;
    size_t ParticleCount() const { return pictures_.ParticleCount(); }

    // The rest is for steps, shots, bombs and summoned fighters.
    Combat& Fight() const { return combat_; }
    Hero& Caster() const { return caster_; }
    Side GetSide() const { return side_; }
    const SkillFile& File() const { return file_; }
    const SkillPower& Power() const { return power_; }
    int Strength() const { return strength_; }  // The bonus of its slot, in millionths.
    const SkillAnchor& Here() const { return here_; }
    const Fighter* Target() const { return target_; }
    bool FacesRight() const { return right_; }
    float Size() const { return float(power_.size) / Damage::Rate; }
    HitShake Shake() const { return {file_.shake, file_.vibrato}; }
    Bounds BoxOf(const SkillArea& area, const SkillBeat& repetition) const;

    void AimAt(const Fighter* target);  // Also faces the target; null: none.
    void Face(bool facesRight);

    struct Manner {
        bool inArea = false;      // Adds an awakening's bonus to the debuff.
        bool cuts = true;         // Lets the hit shorten the cooldown, if an awakening does so.
        SlotSet* once = nullptr;  // Skips the fighters in the set, and adds those that are hit.
    };
    // Returns true if it hit a fighter.
    bool Strike(const Reach& filter, Vec3 center, const SkillBeat& repetition, const Manner& options);
    void Afflict(const Targets& targets, Debuff debuff, Vec3 center) const;
    void Thunder(Vec2 position, bool great, float stunSeconds);
    void AwakenedThunder(Vec2 position);
    void CutCooldown();

    void Shoot(const SkillBeat& repetition);
    // Does nothing if all shots are flying.
    void Shoot(const Shot::Order& launch, const SkillBeat& repetition);
    void Throw(const SkillBeat& repetition);
    void CallSummons();

    void Show(size_t picture, const SkillBeat& repetition);
    void Hide(size_t picture) { pictures_.Hide(picture); }
    void Play(size_t sound, const SkillBeat& repetition);
    void Darken(bool darkened);
    void HoldCaster(bool frozen);

    Timeline timeline{*this};
    CastBuffs buffs;
    SlotSet struck;  // The fighters that areas of the verb "strikeOnce" have hit.

private:
    const SkillAnchor& AnchorAt(SkillPlace location, const SkillBeat& repetition) const;
    CastPictures::Pose Pose() const { return {power_.stage, Size(), right_}; }
    void Follow(float dt);
    void MoveAnchors();
    void ShowRing();
    void End();

    Combat& combat_;
    Hero& caster_;
    Side side_;
    const SkillFile& file_;
    SkillSounds& sounds_;
    CastPictures pictures_;
    Particles* ring_;
    std::vector<Shot> shots_;
    std::vector<Bomb> bombs_;
    std::list<Summon> summons_;

    bool playing_ = false, right_ = true;
    float clock_ = 0;
    SkillPower power_;
    int strength_ = 0;
    Hit hit_;
    BigInt attack_;  // The caster's attack at the start of the cast.
    const Fighter* target_ = nullptr;
    SkillAnchor here_, atCaster_, atTarget_;
    Hold dark_, casterHeld_;
};
