#pragma once

#include <list>
#include <map>
#include <optional>

#include "combat/skills/cast.h"

class SkillLibrary;

// The casts of one side. Those of a skill are made when it first comes into a slot.
class SkillPool {
public:
    SkillPool(Combat& combat, Side side, const SkillLibrary& library, Object& parent, SoundPool& voices);

    // Without a grade the skill has the player's. A skill without a file or a row is never free.
    void Prepare(int id, std::optional<SkillGrade> grade = {});
    bool Free(int id) const;  // it could be cast now
    float Range(int id) const;
    void Start(int id, int strength, const Fighter& target);  // one that is free

    void Step(float dt);
    void Stop();
    void DismissSummons();
    void SetOpacity(float opacity);  // of all pictures
    int CastCount() const;           // that play
    int SummonCount() const;
    size_t ParticleCount() const;

private:
    struct Skill {
        Skill(const SkillFile& file, SoundPool& voices) : file(file), sounds(file.sounds, voices) {}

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
    SoundPool& voices_;
    std::map<int, Skill> skills_;
    std::vector<Cast*> casts_;  // of all skills
};
