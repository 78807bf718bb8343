#pragma once

#include <list>
#include <map>
#include <optional>

#include "combat/skills/cast.h"

class SkillLibrary;

// The casts of one side. The casts of a skill are created when it first gets into a slot.
class SkillPool {
public:
    SkillPool(Combat& combat, Side side, const SkillLibrary& library, Object& parent, SoundPool& soundPool);

    // Prepares a skill for casting at this grade, or at the player's own if `grade` is empty. A skill without
    // a file or a row in the master table can never be cast.
    void Prepare(int id, std::optional<SkillGrade> grade = {});
    bool CanCast(int id) const;
    float Range(int id) const;
    void Start(int id, int damageBonusRate, const Fighter& target);  // Requires CanCast.

    void Step(float dt);
    void Stop();
    void DismissSummons();
    void SetOpacity(float opacity);
    int ActiveCastCount() const;
    int SummonCount() const;
    size_t ParticleCount() const;

private:
    struct Skill {
        Skill(const SkillFile& file, SoundPool& soundPool) : file(file), sounds(file.sounds, soundPool) {}

        const SkillFile& file;
        SkillSounds sounds;
        std::optional<SkillGrade> grade;
        std::list<Cast> casts;
    };
    SkillPower PowerOf(int id) const;

    Combat& combat_;
    Side side_;
    const SkillLibrary& library_;
    Object& parent_;
    SoundPool& soundPool_;
    std::map<int, Skill> skills_;
    std::vector<Cast*> allCasts_;
};
