#pragma once

#include "ui/kit/enum_set.h"

// The groups of the main layer, and the single things in them that come and go with the kind of battle.
enum class HudRight { Top, Bottom, Pvp, Night, Count };
enum class HudLeft { Top, Bottom, Middle, Count };
enum class HudItem {
    Menu,
    Entries,  // the buttons below the amounts
    OpeningGift,
    Missions,
    HotTime,
    Boosts,
    Goods,
    Retry,
    StageInfo,
    StepHp,
    NightInfo,
    Exit,
    AutoNext,
    SkillLocks,  // over the skill presets that aren't in use
    Count
};

// What is shown of all of them.
struct HudLayout {
    EnumSet<HudRight> right;
    EnumSet<HudLeft> left;
    EnumSet<HudItem> items;
};

namespace HudLayouts {

using enum HudItem;
inline constexpr EnumSet<HudItem> LobbyItems{Menu,   Entries, OpeningGift, Missions, HotTime,
                                             Boosts, Goods,   Retry,       StageInfo};

// Stage after stage, and what opens between them.
inline constexpr HudLayout Lobby{
    {HudRight::Top, HudRight::Bottom}, {HudLeft::Top, HudLeft::Bottom, HudLeft::Middle}, LobbyItems};
inline constexpr HudLayout Dungeon{{HudRight::Top, HudRight::Bottom},
                                   {HudLeft::Top, HudLeft::Bottom},
                                   {StageInfo, Exit, AutoNext, SkillLocks}};
inline constexpr HudLayout Waves{
    {HudRight::Top, HudRight::Bottom}, {HudLeft::Top, HudLeft::Bottom}, {StageInfo, Exit, SkillLocks}};
// Against a boss whose bar goes on step by step: guild raid and arcade.
inline constexpr HudLayout Steps{{HudRight::Top, HudRight::Bottom}, {}, {StepHp, Exit, SkillLocks}};
inline constexpr HudLayout Pvp{
    {HudRight::Top, HudRight::Bottom, HudRight::Pvp}, {}, {Exit, AutoNext, SkillLocks}};
inline constexpr HudLayout Night{{HudRight::Top, HudRight::Night}, {}, {NightInfo, Exit, SkillLocks}};

}  // namespace HudLayouts
