/*
 * Joins a fixed table of dungeons with the game data and the player's state, and derives from them
 * the next level, the refusals and the reports for the server. The state is read anew at each
 * call, so nothing here has to be refreshed. The order of calls matters around a report: it is
 * made first, while the next level is still the one just fought, and HandleAnswer changes the
 * store afterwards.
 */
#include "modes/dungeons/dungeon_entry.h"

#include <algorithm>

#include "battle/hero_stats.h"
#include "core/localization_text.h"
#include "data/records/answers/dungeons.h"
#include "data/records/api.h"
#include "data/rules/rates.h"
#include "store/derived/texts.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/robots.h"
#include "store/families/stages.h"

namespace {

using enum eBattleType;
using LocalizationText::GetText;

// clang-format off
constexpr DungeonEntry Entries[] = {
    {GoldDungeon,         Api::GoldDungeon,        GoodsType::GoldVaultTicket,   eEffectType::DgGoldBonus},
    {EnhanceStoneDungeon, Api::ReinStoneDungeon,   GoodsType::StoneQuarryTicket, eEffectType::DgReinStoneBonus},
    {PetDungeon,          Api::PetDungeon,         GoodsType::PetMeadowTicket,   eEffectType::DgPetBonus},
    {AwakenStoneDungeon,  Api::AwakenStoneDungeon, GoodsType::BoltFactoryTicket, eEffectType::DgAwakenStoneBonus},
    {RelicDungeon,        Api::RelicDungeon,       GoodsType::MaskTempleTicket,  eEffectType::DgBonus},
    {AwakenDungeon,       Api::AwakenDungeon},
    {RobotDungeon,        Api::RobotDungeon},
};
// clang-format on

}  // namespace

// Ends before the first trial, which gives the five rows with tickets. A new dungeon with tickets
// must therefore stand above the trials in the table, or the menu leaves it out.
std::span<const DungeonEntry> DungeonEntry::MenuDungeons() {
    return {std::begin(Entries), std::ranges::find_if(Entries, &DungeonEntry::IsTrial)};
}

// Returns null for a type that has no row, such as Stage.
const DungeonEntry* DungeonEntry::Of(eBattleType type) {
    const auto found = std::ranges::find(Entries, type, &DungeonEntry::type);
    return found == std::end(Entries) ? nullptr : found;
}

// A dungeon without data gets an empty row, so that callers can use the reference without a check.
const dDungeonInfo& DungeonEntry::Row() const {
    static const dDungeonInfo none;
    const dDungeonInfo* row = DataHandler::GetDungeonRow(type);
    return row ? *row : none;
}

// Level 1 stands for a dungeon without stored state: its first level is next, and none is won.
const cPlayerDungeonInfo& DungeonEntry::State() const {
    static const cPlayerDungeonInfo none{.lv = 1};
    const cPlayerDungeonInfo* state = DataHandler::GetDungeonState(type);
    return state ? *state : none;
}

// The stored level is the one to fight next, not the last one won. The robots' dungeon takes it
// from the robots instead.
int DungeonEntry::NextLevel() const {
    return type == RobotDungeon ? DataHandler::GetNextRobotDungeonLevel().level : State().lv;
}

float DungeonEntry::Bonus() const {
    return bonusEffect == eEffectType::None ? 0 : float(DungeonBonus(bonusEffect)) / FullRate;
}

std::string DungeonEntry::LockReason() const {
    return DataHandler::IsStageCleared(Row().openStage) ? ""
                                                        : FormatString::TextOpenStageClear(Row().openStage);
}

// The order decides which reason the player reads. With 10 levels, all won, the next level is 11,
// and he reads that all are cleared even if he has no ticket either.
std::string DungeonEntry::EnterRefusal() const {
    if (std::string lockReason = LockReason(); !lockReason.empty()) return lockReason;
    if (NextLevel() > LevelCount()) return GetText("dungeon_all_cleared");
    if (type == RobotDungeon && !DataHandler::GetNextRobotDungeonLevel().isUnlocked)
        return GetText("dungeon_train_robot");
    return IsTrial() || State().ticket > 0 ? "" : GetText("dungeon_no_ticket");
}

// A next level of 1 means that no level is won yet, so there is none to repeat.
std::string DungeonEntry::SweepRefusal() const {
    if (NextLevel() <= 1) return GetText("dungeon_skip_lock");
    return State().ticket > 0 ? "" : GetText("dungeon_no_ticket");
}

// Changes a copy and stores it whole. A dungeon without stored state is skipped, so no state is
// made up for it.
void DungeonEntry::SaveLoadout(int loadout) const {
    const cPlayerDungeonInfo* state = DataHandler::GetDungeonState(type);
    if (!state) return;
    cPlayerDungeonInfo changed = *state;
    changed.useTotalPreset = loadout;
    DataHandler::SetDungeonState(type, changed);
}

nDungeonTryInfo DungeonEntry::MakeReport(bool won, int loadout) const {
    nDungeonTryInfo report(NextLevel(), won, loadout, Bonus());
    if (type == RobotDungeon) {
        report.sid = DataHandler::GetNextRobotDungeonLevel().robot;
        // Types count from 1, so the number of states is also the newest robot's type.
        report.type = DataHandler::robots.states.Size();
    }
    return report;
}

// With 8 as the next level, the sweeps repeat level 7. The next level must be above 1, as
// SweepRefusal demands, or the report would name a level below 1.
nDungeonTryInfo DungeonEntry::MakeSweepReport(int count) const {
    constexpr bool won = true, isSweep = true;
    return {NextLevel() - 1, won, isSweep, count, State().useTotalPreset, Bonus()};
}

std::vector<nGoods> DungeonEntry::HandleAnswer(const nDungeonTryInfo& report,
                                               nDungeonResultReturn answer) const {
    // Also understands an answer without the list of rewards, because they follow from the table.
    const nDiffRew* level = DungeonRules::FindLevel(Row(), report.lv);
    // Rewards are worked out only for a won level that is in the table, and only if the answer has
    // playCurrency. A sweep's rewards also depend on the number of sweeps.
    if (!answer.result && answer.playCurrency && report.clear && level && !IsTrial()) {
        answer.result = report.isSkip ? DungeonRules::SweepRewards(*level, report.bonus, report.skipCnt)
                                      : DungeonRules::Rewards(*level, report.bonus);
        DataHandler::AddGoodsWithoutLedger(*answer.result);
    }
    // Must come before the return, which moves the list of rewards out of the answer.
    DataHandler::ApplyDungeonResult(answer);
    if (!answer.playCurrency || !answer.result) return {};
    return std::move(*answer.result);
}
