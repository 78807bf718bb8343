#pragma once

#include "ui/kit/enum_set.h"

// The groups of the main layer, and the items in them that only some kinds of battle have.
enum class HudRight { Top, Bottom, Duel, Night, Count };
enum class HudLeft { Top, Bottom, Middle, Count };
enum class HudItem {
    Menu,
    Entries,  // The buttons that open screens, below the gold and gems.
    OpeningGift,
    Missions,
    HappyHour,
    Boosts,
    Goods,
    StageButtons,
    BattleProgress,
    StepHealth,
    NightInfo,
    LeaveButton,
    AutoNext,
    SkillLocks,  // Locks on the skill sets that aren't in use.
    Count
};

// What the main layer shows.
struct HudLayout {
    EnumSet<HudRight> right;
    EnumSet<HudLeft> left;
    EnumSet<HudItem> items;
};

namespace HudLayouts {

using enum HudItem;
inline constexpr EnumSet<HudItem> StageItems{Menu,   Entries, OpeningGift,  Missions,      HappyHour,
                                             Boosts, Goods,   StageButtons, BattleProgress};

// For the stages, with the entries to all screens.
inline constexpr HudLayout Stage{
    {HudRight::Top, HudRight::Bottom}, {HudLeft::Top, HudLeft::Bottom, HudLeft::Middle}, StageItems};
// For dungeons whose next level can begin automatically.
inline constexpr HudLayout Dungeon{{HudRight::Top, HudRight::Bottom},
                                   {HudLeft::Top, HudLeft::Bottom},
                                   {BattleProgress, LeaveButton, AutoNext, SkillLocks}};
// For the tower and the trials.
inline constexpr HudLayout Waves{{HudRight::Top, HudRight::Bottom},
                                 {HudLeft::Top, HudLeft::Bottom},
                                 {BattleProgress, LeaveButton, SkillLocks}};
// For endless bosses, whose health has steps: the guild's raid and the arcade.
inline constexpr HudLayout Steps{
    {HudRight::Top, HudRight::Bottom}, {}, {StepHealth, LeaveButton, SkillLocks}};
inline constexpr HudLayout Duel{
    {HudRight::Top, HudRight::Bottom, HudRight::Duel}, {}, {LeaveButton, AutoNext, SkillLocks}};
inline constexpr HudLayout Night{{HudRight::Top, HudRight::Night}, {}, {NightInfo, LeaveButton, SkillLocks}};

}  // namespace HudLayouts
