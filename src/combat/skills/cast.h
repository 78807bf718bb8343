#pragma once

#include <list>

#include "combat/dispatch.h"
#include "combat/hold.h"
#include "combat/skills/bomb.h"
#include "combat/skills/cast_buffs.h"
#include "combat/skills/cast_pictures.h"
#include "combat/skills/shot.h"
#include "combat/skills/skill_sounds.h"
#include "combat/skills/summon.h"

class Particles;

// One playing of a skill, used again and again: it runs the steps of the skill's file and owns all that they
// start, so that nothing outlives it.
class Cast {
public:
    Cast(Combat& combat, Side side, const SkillFile& file, Object& parent, SkillSounds& sounds);
    Cast(const Cast&) = delete;

    void Start(const SkillPower& power, int strength, const Fighter& target);
    void Step(float dt);
    void Stop();  // at once, with its pictures; also from inside a step
    void DismissSummons();
    void SetOpacity(float opacity) { pictures_.SetOpacity(opacity); }
    bool Playing() const { return playing_; }
    int SummonCount() const;
    size_t ParticleCount() const { return pictures_.ParticleCount(); }

    // The rest is for verbs, shots, bombs and summoned fighters.
    Combat& Fight() const { return combat_; }
    Hero& Caster() const { return caster_; }
    Side GetSide() const { return side_; }
    const SkillFile& File() const { return file_; }
    const SkillPower& Power() const { return power_; }
    int Strength() const { return strength_; }  // millionths more damage, from its slot
    const SkillAnchor& Here() const { return here_; }
    const Fighter* Target() const { return target_; }
    bool FacesRight() const { return right_; }
    float Size() const { return float(power_.size) / Damage::Rate; }
    HitShake Shake() const { return {file_.shake, file_.vibrato}; }
    Bounds BoxOf(const SkillArea& area, const SkillBeat& beat) const;

    void AimAt(const Fighter* target);  // and face it; null: nobody
    void Face(bool right);

    struct Manner {
        bool inArea = false;      // a plain area, which an awakening gives a stronger debuff
        bool cuts = true;         // a hit may shorten the cooldown
        SlotSet* once = nullptr;  // passes over those in it
    };
    // Returns true if it has hit a fighter.
    bool Strike(const Reach& reach, Vec3 middle, const SkillBeat& beat, const Manner& manner);
    void Afflict(const Targets& targets, Debuff debuff, Vec3 middle) const;
    void Thunder(Vec2 at, bool great, float stunSeconds);
    void AwakenedThunder(Vec2 at);
    void CutCooldown();

    void Shoot(const SkillBeat& beat);
    void Shoot(const Shot::Order& order, const SkillBeat& beat);  // nothing when all shots are flying
    void Throw(const SkillBeat& beat);
    void CallSummons();

    void Show(size_t picture, const SkillBeat& beat);
    void Hide(size_t picture) { pictures_.Hide(picture); }
    void Play(size_t sound, const SkillBeat& beat);
    void Darken(bool dark);
    void HoldCaster(bool held);

    Timeline timeline{*this};
    CastBuffs buffs;
    SlotSet struck;  // by its areas that strike once

private:
    const SkillAnchor& AnchorAt(SkillPlace place, const SkillBeat& beat) const;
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
    BigInt attack_;  // the caster's, when it began
    const Fighter* target_ = nullptr;
    SkillAnchor here_, atCaster_, atTarget_;
    Hold dark_, casterHeld_;
};
