/*
 * Looks up a figure's clips and events by name once, so that fighters can work with plain numbers
 * afterwards.
 */
#include "combat/clip_states.h"

#include <string_view>
#include <utility>

#include "engine/skeleton/skeleton_data.h"

void ClipStates::Learn(const SkeletonData& data) {
    // Using a skill plays the same clip as an attack. No state has the value 10, so that place
    // keeps its -1.
    constexpr std::pair<eState, std::string_view> clips[] = {
        {eState::idle, "idle"},         {eState::move, "move"},       {eState::attack, "attack"},
        {eState::damage, "damage"},     {eState::die, "die"},         {eState::skill, "attack"},
        {eState::ceremony, "ceremony"}, {eState::warp_in, "warp_in"}, {eState::warp_out, "warp_out"},
        {eState::attack2, "attack2"},   {eState::rush, "rush"}};
    for (auto [state, name] : clips) clips_[static_cast<size_t>(state)] = data.FindClip(name);

    constexpr std::pair<FighterEvent, std::string_view> events[] = {
        {FighterEvent::AttackDamage, "AttackDamage"},
        {FighterEvent::CheckAttackState, "CheckAttackState"},
        {FighterEvent::CheckDamageState, "CheckDamageState"}};
    // Another figure may number its events differently, so what was learned before must go. Events
    // without a meaning for fighters stay None.
    events_.fill(FighterEvent::None);
    for (auto [event, name] : events)
        if (const int found = data.FindEvent(name); found >= 0 && size_t(found) < events_.size())
            events_[static_cast<size_t>(found)] = event;
}
