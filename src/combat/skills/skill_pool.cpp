/*
 * Keeps the reusable casts of one side's skills and starts an idle one on demand. Prepare has to
 * come first for an id, then CanCast, then Start, because Range, PowerOf and Start look the id up
 * with at(), which throws if it is missing. Each cast lives in the list of its skill, while
 * allCasts_ points to the same objects so that stepping, stopping and counting needn't go through
 * the skills.
 */
#include "combat/skills/skill_pool.h"

#include <algorithm>

#include "combat/skills/skill_library.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "store/families/skills.h"

SkillPool::SkillPool(Combat& combat, Side side, const SkillLibrary& library, Object& parent,
                     SoundPool& soundPool)
    : combat_(combat), side_(side), library_(library), parent_(parent), soundPool_(soundPool) {}

void SkillPool::Prepare(int id, std::optional<SkillGrade> grade) {
    if (id < 0 || !DataHandler::GetSkillActive(id)) return;
    const SkillFile* file = library_.Find(id);
    if (!file) return Log::WriteOnce(LogLevel::Error, "Skill {} has no file", id);
    // A skill that is prepared again keeps its casts and only gets the new grade. Neither the map
    // nor the list moves its elements when it grows, so the pointers in allCasts_ stay valid.
    const auto [skill, isNew] = skills_.try_emplace(id, *file, soundPool_);
    skill->second.grade = grade;
    for (int i = 0; isNew && i < file->instances; ++i) {
        Object& container = *parent_.AddChild("skill" + std::to_string(id));
        allCasts_.push_back(
            &skill->second.casts.emplace_back(combat_, side_, *file, container, skill->second.sounds));
    }
}

bool SkillPool::CanCast(int id) const {
    const auto skill = skills_.find(id);
    if (skill == skills_.end() || !DataHandler::GetSkillActive(id)) return false;
    const auto& casts = skill->second.casts;
    // With two of three casts playing, an ordinary skill can still be cast, but a channeled one
    // has to wait until none plays.
    return skill->second.file.channeled ? std::ranges::none_of(casts, &Cast::IsPlaying)
                                        : !std::ranges::all_of(casts, &Cast::IsPlaying);
}

SkillPower SkillPool::PowerOf(int id) const {
    const std::optional<SkillGrade>& grade = skills_.at(id).grade;
    // Computed anew at each call, so without a fixed grade the player's latest level counts from
    // the next cast.
    return {*DataHandler::GetSkillActive(id), grade ? *grade : SkillGrade::OfPlayer(id)};
}

float SkillPool::Range(int id) const {
    return skills_.at(id).file.range + PowerOf(id).extraRange;
}

void SkillPool::Start(int id, int damageBonusRate, const Fighter& target) {
    // CanCast makes sure that the search finds an idle cast; its result is used without a check.
    std::ranges::find_if_not(skills_.at(id).casts, &Cast::IsPlaying)
        ->Start(PowerOf(id), damageBonusRate, target);
}

// A hit may end the battle, and the next battle may add casts, which makes iterators invalid.
void SkillPool::Step(float dt) {
    for (size_t i = 0; i < allCasts_.size(); ++i) allCasts_[i]->Step(dt);
}

void SkillPool::Stop() {
    for (Cast* cast : allCasts_) cast->Stop();
}

void SkillPool::DismissSummons() {
    for (Cast* cast : allCasts_) cast->DismissSummons();
}

void SkillPool::SetOpacity(float opacity) {
    for (Cast* cast : allCasts_) cast->SetOpacity(opacity);
}

int SkillPool::ActiveCastCount() const {
    return int(std::ranges::count_if(allCasts_, &Cast::IsPlaying));
}

int SkillPool::SummonCount() const {
    int count = 0;
    for (const Cast* cast : allCasts_) count += cast->SummonCount();
    return count;
}

size_t SkillPool::ParticleCount() const {
    size_t count = 0;
    for (const Cast* cast : allCasts_) count += cast->IsPlaying() ? cast->ParticleCount() : 0;
    return count;
}
