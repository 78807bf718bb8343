#include "data/store/player.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "core/global.h"
#include "data/records/save_files.h"
#include "data/store/changes.h"
#include "data/store/goods.h"
#include "data/store/passes.h"
#include "engine/base/log.h"

namespace DataHandler {

void LoadConst(std::optional<dConst> data) {
    if (data) Const = *data;
}

void LoadSupply(std::vector<int> rateGrades, std::vector<dSupply> levels) {
    supplyRateGrades = std::move(rateGrades);
    supplyLvs = std::move(levels);
}

void LoadPlayData(std::optional<cPlayData> playdata) {
    if (!playdata) {
        if (!PlayData) PlayData = cPlayData::Load();
        return;
    }
    auto local = Saves().LoadRecord<cPlayData>(cPlayData::PrefsKey, SaveFiles::playData);
    if (!local || local->userCode != playdata->userCode) {
        // Nobody's files, or those of another account: they would hand its progress to this one.
        local.reset();
        SaveFiles::Delete(SaveFiles::Server());
    }
    player.serverTime = playdata->lastTime;
    localDataWins = local && !playdata->forceOverwrite && playdata->lastTime < local->lastTime;
    localBookWins =
        local && playdata->lastTime <= Saves().Load(Global::BookLocalKey, DateTime::Min(), SaveFiles::book);
    player.newPoints = 0;
    if (localDataWins) {
        IsNeedDataSave = true;
        player.newPoints = std::max(local->playerLv - playdata->playerLv, 0);  // one a level
        playdata->playerLv = local->playerLv;
        playdata->playerExp = local->playerExp;
        playdata->curStage = local->curStage;
        playdata->clearStage = std::max(playdata->clearStage, local->clearStage);  // won while it was away
        playdata->useArmorPreset = local->useArmorPreset;
        playdata->armorPresets = local->armorPresets;
        playdata->usePreset = local->usePreset;
        playdata->skillPresets = local->skillPresets;
        playdata->usePetPreset = local->usePetPreset;
        playdata->petPresets = local->petPresets;
        playdata->lastTime = local->lastTime;
    }
    if (local) {
        playdata->stageRepeat = local->stageRepeat;
        playdata->iSelectTotalPreset = local->iSelectTotalPreset;
    }
    Log::Debug("Player from {}: armour {}, skills {}", localDataWins ? "this device" : "the server",
               playdata->armorPresets, playdata->skillPresets);
    PlayData = std::move(playdata);
    if (!local) PlayData->SaveDate(PlayData->lastTime);
}

void LoadPlayCostume(std::optional<cPlayCostume> costumedata) {
    if (costumedata)
        PlayCostume = *costumedata;
    else if (!PlayCostume)
        PlayCostume = cPlayCostume();
    Changes::Report(Change::Looks);
}

void LoadPlaySupply(std::optional<cSupplyData> playdata) {
    if (!playdata || playdata->supplyLv == 0) return;
    PlaySupply = std::move(playdata);
    Changes::Report(Change::Supply);
}

BigInt CalcBattlePower(const BigInt& atk, const BigInt& hp) {
    return atk * 5 + hp;
}

BigInt PlayerExpNeed(int level) {
    const int64_t lv = level;
    return lv * lv / 2 + static_cast<int64_t>(static_cast<float>(level) * 449.5f) + 50;
}

bool AddPlayerExp(BigInt iaddexp) {
    if (!PlayData) return false;
    const int top = Const->playerMaxLv;
    BigInt need = PlayerExpNeed(PlayData->playerLv);
    if (PlayData->playerLv > top || (PlayData->playerLv == top && PlayData->playerExp >= need)) return false;
    int gained = 0;
    while (true) {
        const BigInt remaining = need - PlayData->playerExp;
        if (remaining > iaddexp) {
            PlayData->playerExp += iaddexp;
            break;
        }
        if (PlayData->playerLv >= top) {
            PlayData->playerExp = need;  // the bar stays full
            break;
        }
        iaddexp -= remaining;
        PlayData->playerLv++;
        PlayData->playerExp = 0;
        gained++;
        need = PlayerExpNeed(PlayData->playerLv);
    }
    if (gained > 0) {
        SetPassProgress(eCondition::PlayerLv, PlayData->playerLv);
        AddLevelPoint(gained);
        PlayData->Save();
        Changes::Report(Change::LevelUp, PlayData->playerLv);
    }
    Changes::Report(Change::Experience);
    return gained > 0;
}

float GetPlayerExpRate() {
    if (!PlayData) return 0;
    const BigInt need = PlayerExpNeed(PlayData->playerLv);
    const int top = Const->playerMaxLv;
    if (PlayData->playerLv > top || (PlayData->playerLv == top && PlayData->playerExp >= need)) return 1;
    return (PlayData->playerExp * dConst::RateMaxBi / need).ToFloat() / dConst::RateMaxFloat;
}

}  // namespace DataHandler
