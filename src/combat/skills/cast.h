#pragma once

#include <list>

#include "combat/skills/bomb.h"
#include "combat/skills/cast_buffs.h"
#include "combat/skills/cast_pictures.h"
#include "combat/skills/shot.h"
#include "combat/skills/skill_sounds.h"
#include "combat/skills/summoned_fighter.h"
#include "combat/target_selector.h"
#include "engine/base/hold.h"

class Particles;

// Plays a skill once, and is then reused. It runs the steps of the skill's file, and owns the pictures,
// shots, bombs and summoned fighters that they create.
class Cast {
public:
    Cast(Combat& combat, Side side, const SkillFile& file, Object& parent, SkillSounds& sounds);
    Cast(const Cast&) = delete;

    void Start(const SkillPower& power, int damageBonusRate, const Fighter& target);
    void Step(float dt);
    void Stop();  // Ends the cast and removes all pictures. A step may call this.
    void DismissSummons();
    void SetOpacity(float opacity) { pictures_.SetOpacity(opacity); }
    bool IsPlaying() const { return playing_; }
    int SummonCount() const;
    size_t ParticleCount() const { return pictures_.ParticleCount(); }

    // The rest is for steps, shots, bombs and summoned fighters.
    Combat& GetCombat() const { return combat_; }
    Hero& Caster() const { return caster_; }
    Side GetSide() const { return side_; }
    const SkillFile& File() const { return file_; }
    const SkillPower& Power() const { return power_; }
    int DamageBonusRate() const { return damageBonusRate_; }  // The bonus of the skill's slot, in millionths.
    const SkillAnchor& Anchor() const { return anchor_; }
    const Fighter* Target() const { return target_; }
    bool FacesRight() const { return facesRight_; }
    // Returns the scale of areas, pictures and the boxes of shots.
    float Size() const { return float(power_.sizeRate) / FullRate; }
    HitShake CameraShake() const { return {file_.shake, file_.vibrato}; }
    Bounds BoxOf(const SkillArea& area, const SkillRepetition& repetition) const;

    void AimAt(const Fighter* target);  // Selects the target and faces it; null: none.
    void Face(bool facesRight);

    struct HitOptions {
        bool addsDebuffBonus = false;   // Adds an awakening's bonus to the debuff.
        bool cutsCooldown = true;       // Lets the hit shorten the cooldown, if an awakening does so.
        SlotSet* alreadyHit = nullptr;  // Skips the fighters in the set, and adds those that are hit.
    };
    // Returns true if it hit a fighter. A debuff that pulls moves the fighters towards `center`.
    bool ApplyHit(const TargetFilter& filter, Vec3 center, const SkillRepetition& repetition,
                  const HitOptions& options);
    void ApplyDebuff(const Targets& targets, Debuff debuff, Vec3 center) const;
    void StrikeThunder(Vec2 position, bool great = false, float stunSeconds = 0);
    void StrikeAwakeningThunder(Vec2 position);
    void CutCooldown();  // Applies the awakening by which hits shorten the skill's cooldown.

    void Shoot(const SkillRepetition& repetition);
    // Does nothing if all shots are flying.
    void Shoot(const Shot::LaunchData& launch, const SkillRepetition& repetition);
    void ThrowBomb(const SkillRepetition& repetition);
    void SummonFighters();

    void ShowPicture(size_t picture, const SkillRepetition& repetition);
    void HidePicture(size_t picture) { pictures_.Hide(picture); }
    void PlaySound(size_t sound, const SkillRepetition& repetition);
    void SetDarkened(bool darkened);  // Darkens the ground, or lightens it again.
    void SetCasterFrozen(bool frozen);

    Timeline timeline{*this};
    CastBuffs buffs;
    SlotSet alreadyHit;  // The fighters that "strikeOnce" steps of this cast have hit.

private:
    const SkillAnchor& AnchorAt(SkillLocation location, const SkillRepetition& repetition) const;
    CastPictures::Pose GetPose() const { return {power_.awakenings, Size(), facesRight_}; }
    void FollowFighter(float dt);
    void UpdateAnchors();
    void ShowCasterRing();
    void End();

    Combat& combat_;
    Hero& caster_;
    Side side_;
    const SkillFile& file_;
    SkillSounds& sounds_;
    CastPictures pictures_;
    Particles* casterRing_;
    std::vector<Shot> shots_;
    std::vector<Bomb> bombs_;
    std::list<SummonedFighter> summons_;

    bool playing_ = false, facesRight_ = true;
    float elapsed_ = 0;
    SkillPower power_;
    int damageBonusRate_ = 0;
    Hit hit_;
    BigInt casterAttack_;  // The caster's attack at the start of the cast.
    const Fighter* target_ = nullptr;
    SkillAnchor anchor_, casterAnchor_, targetAnchor_;
    Hold shadeHold_, casterFrozen_;
};
