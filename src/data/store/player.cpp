/*
 * Merges the server's player record with the one on this device and moves the player's level
 * forward. LoadPlayData decides which side is ahead, and leaves that in flags and a time on the
 * shared player state. The constants must be loaded before experience is added or shown, because
 * the top level comes from them. A level gained goes on to passes, level points and strength
 * before the record is saved.
 */
#include "data/store/player.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "core/global.h"
#include "data/records/save_files.h"
#include "data/store/changes.h"
#include "data/store/goods.h"
#include "data/store/passes.h"
#include "data/store/strength.h"
#include "engine/base/log.h"

namespace DataHandler {

void LoadConst(std::optional<dConst> data) {
    if (data) Const = *data;
}

void LoadSupply(std::vector<int> rateGrades, std::vector<dSupply> levels) {
    player.supplyGradeRates = std::move(rateGrades);
    player.supplyLevels = std::move(levels);
}

void LoadPlayData(std::optional<cPlayData> record) {
    if (!record) {
        // Without a server record, one already in memory is kept, and the device's copy is read
        // only when there is none.
        if (!PlayData) PlayData = cPlayData::Load();
        return;
    }
    auto local = Saves().LoadRecord<cPlayData>(cPlayData::PrefsKey, SaveFiles::playData);
    if (!local || local->userCode != record->userCode) {
        // Nobody's files, or those of another account: they would hand its progress to this one.
        local.reset();
        SaveFiles::Delete(SaveFiles::Server());
    }
    // Taken now, since lastTime may be replaced by the local time below.
    player.serverTime = record->lastTime;
    // The local record must be strictly newer; at equal times the server's wins. The book below is
    // different, as a tie goes to this device.
    player.localDataWins = local && !record->forceOverwrite && record->lastTime < local->lastTime;
    player.localBookWins =
        local && record->lastTime <= Saves().Load(Global::BookLocalKey, DateTime::Min(), SaveFiles::book);
    if (player.localDataWins) {
        player.needsServerSave = true;
        // Only these fields come from the device; the others keep the server's values.
        record->playerLv = local->playerLv;
        record->playerExp = local->playerExp;
        record->curStage = local->curStage;
        record->clearStage = std::max(record->clearStage, local->clearStage);  // won while it was away
        record->useArmorPreset = local->useArmorPreset;
        record->armorPresets = local->armorPresets;
        record->usePreset = local->usePreset;
        record->skillPresets = local->skillPresets;
        record->usePetPreset = local->usePetPreset;
        record->petPresets = local->petPresets;
        record->lastTime = local->lastTime;
    }
    if (local) {
        // These two are taken from the device even when the server's record wins.
        record->stageRepeat = local->stageRepeat;
        record->iSelectTotalPreset = local->iSelectTotalPreset;
    }
    // Has to come before the record is moved away.
    Log::Debug("Player from {}: armour {}, skills {}", player.localDataWins ? "this device" : "the server",
               record->armorPresets, record->skillPresets);
    PlayData = std::move(record);
    if (!local) PlayData->SaveDate(PlayData->lastTime);
}

void LoadPlayCostume(std::optional<cPlayCostume> record) {
    if (record)
        PlayCostume = *record;
    else if (!PlayCostume)
        PlayCostume = cPlayCostume();
    Changes::Report(Change::Looks);
}

void LoadPlaySupply(std::optional<cSupplyData> record) {
    // Level 0 is treated like no record: the present supply stays and no change is reported.
    if (!record || record->supplyLv == 0) return;
    PlaySupply = std::move(record);
    Changes::Report(Change::Supply);
}

BigInt CalcBattlePower(const BigInt& atk, const BigInt& hp) {
    return atk * 5 + hp;
}

BigInt PlayerExpNeed(int level) {
    const int64_t lv = level;
    // The square is 64-bit, and both its half and the float product drop their fractions. Level 3
    // needs 4 + 1348 + 50 = 1402.
    return lv * lv / 2 + static_cast<int64_t>(static_cast<float>(level) * 449.5f) + 50;
}

bool AddPlayerExp(BigInt gained) {
    if (!PlayData) return false;
    const int top = Const->playerMaxLv;
    BigInt need = PlayerExpNeed(PlayData->playerLv);
    if (PlayData->playerLv > top || (PlayData->playerLv == top && PlayData->playerExp >= need)) return false;
    int levels = 0;
    while (true) {
        const BigInt remaining = need - PlayData->playerExp;
        // Experience that exactly fills the bar gains the level. At level 1 with 400 of 499, a
        // gain of 700 uses 99, and level 2 keeps the other 601 of its 951.
        if (remaining > gained) {
            PlayData->playerExp += gained;
            break;
        }
        // At the top level the surplus is dropped, and later calls return false at the start.
        if (PlayData->playerLv >= top) {
            PlayData->playerExp = need;  // the bar stays full
            break;
        }
        gained -= remaining;
        PlayData->playerLv++;
        PlayData->playerExp = 0;
        levels++;
        need = PlayerExpNeed(PlayData->playerLv);
    }
    // Several levels at once are handled in one go, with the final level. A gain without a new
    // level isn't saved here.
    if (levels > 0) {
        SetPassProgress(eCondition::PlayerLv, PlayData->playerLv);
        AddLevelPoints(levels);
        RefreshStrength();  // a line may have opened
        PlayData->Save();
        Changes::Report(Change::LevelUp, PlayData->playerLv);
    }
    Changes::Report(Change::Experience);
    return levels > 0;
}

float GetPlayerExpRate() {
    if (!PlayData) return 0;
    const BigInt need = PlayerExpNeed(PlayData->playerLv);
    const int top = Const->playerMaxLv;
    if (PlayData->playerLv > top || (PlayData->playerLv == top && PlayData->playerExp >= need)) return 1;
    // Scaling before the division keeps the fraction that a whole-number quotient would lose.
    return (PlayData->playerExp * dConst::RateMaxBi / need).ToFloat() / dConst::RateMaxFloat;
}

}  // namespace DataHandler
