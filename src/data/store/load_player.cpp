// The loaders of the player's records that this device also keeps in files. Its files may be ahead of the
// server's copy: then the last save didn't get through, and what was gained since must not be lost.
#include <algorithm>

#include <fmt/ranges.h>

#include "core/global.h"
#include "data/records/save_files.h"
#include "data/store/awakening.h"
#include "data/store/books.h"
#include "data/store/buff_mgr.h"
#include "data/store/changes.h"
#include "data/store/conditions.h"
#include "data/store/events.h"
#include "data/store/goods.h"
#include "data/store/player.h"
#include "data/store/presets.h"
#include "data/store/weapons.h"
#include "engine/base/log.h"

namespace DataHandler {

// Settles for the later loaders whose copy counts, so it must run before LoadGoods, LoadPlayBox
// and LoadBookPlay: they read the server time, the new points and the flags set here. Without a
// server record, what is held stays, and the file is read only where nothing is held.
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
    // Strictly later: with equal times the server's record stays. A file of 10:05 beats a server
    // time of 10:00, unless forceOverwrite is set.
    bLoadLocalData = local && !playdata->forceOverwrite && playdata->lastTime < local->lastTime;
    // The book file has a time of its own. A missing one reads as the earliest date and so loses,
    // while an equal one wins here.
    bLoadLocalBook =
        local && playdata->lastTime <= Saves().Load(Global::ES3_BookLocal, DateTime::Min(), SaveFiles::book);
    player.newPoints = 0;
    if (bLoadLocalData) {
        IsNeedDataSave = true;
        // Must come before the next line overwrites the server's level. Level 12 in the file and
        // 10 on the server give 2 points; a lower level in the file gives 0, never a deduction.
        player.newPoints = std::max(local->playerLv - playdata->playerLv, 0);  // one a level
        playdata->playerLv = local->playerLv;
        playdata->playerExp = local->playerExp;
        playdata->curStage = local->curStage;
        playdata->useArmorPreset = local->useArmorPreset;
        playdata->armorPresets = local->armorPresets;
        playdata->usePreset = local->usePreset;
        playdata->skillPresets = local->skillPresets;
        playdata->usePetPreset = local->usePetPreset;
        playdata->petPresets = local->petPresets;
        playdata->lastTime = local->lastTime;
    }
    // These choices come from this device even where the server's record is newer, as long as the
    // account is the same.
    if (local) {
        playdata->stageRepeat = local->stageRepeat;
        playdata->iSelectTotalPreset = local->iSelectTotalPreset;
    }
    // Has to stand before the move below, which empties playdata.
    Log::Debug("Player from {}: armour {}, skills {}", bLoadLocalData ? "this device" : "the server",
               playdata->armorPresets, playdata->skillPresets);
    PlayData = std::move(playdata);
    if (!local) PlayData->SaveDate(PlayData->lastTime);
}

void LoadPlayPreset(std::vector<cPlayPreset> presetdatas) {
    PlayPresets = std::move(presetdatas);
}

void LoadPlayCostume(std::optional<cPlayCostume> costumedata) {
    if (costumedata)
        PlayCostume = *costumedata;
    else if (!PlayCostume)
        PlayCostume = cPlayCostume();
}

// Needs LoadPlayData first, for the server time and the new points. It sets bLoadLocalData anew
// from the goods file's own time, and LoadPlayBox then goes by that value.
void LoadGoods(std::optional<cGoodsData> goodsdata) {
    if (!goodsdata) {
        if (!Goods) Goods = cGoodsData::Load();
        return;
    }
    const cGoodsData local = cGoodsData::Load();
    // The player's file may be younger than the last gain: what counts is the server's time.
    bLoadLocalData = player.serverTime < local.lastTime;
    if (bLoadLocalData) {
        IsNeedDataSave = true;
        // Only gold and what was spent of it are taken from the file; the other goods stay as the
        // server told them.
        goodsdata->gold = local.gold;
        goodsdata->goldUsed = local.goldUsed;
    }
    // Outside the branch because the levels were compared in LoadPlayData: the points are due even
    // where the goods file is not ahead.
    goodsdata->point += player.newPoints;
    Goods = std::move(goodsdata);
}

void LoadGoodsUsed(std::optional<cGoodsData> goodsdata) {
    if (goodsdata)
        UsedGoods = std::move(goodsdata);
    else if (!UsedGoods)
        UsedGoods = cGoodsData::LoadUsed();
}

// A record of level 0 counts as none, so it neither replaces the held one nor reports a change.
void LoadPlaySupply(std::optional<cSupplyData> playdata) {
    if (!playdata || playdata->supplyLv == 0) return;
    PlaySupply = std::move(playdata);
    Changes::Report(Change::Supply);
}

void LoadPlayBox(Rows<nIdCnt> boxdatas) {
    if (!boxdatas && Box) return;
    // The file is read in two cases: the server sent no rows, or this device is ahead.
    Box = boxdatas && !bLoadLocalData ? cBoxData(*boxdatas) : cBoxData::Load();
    bool added = false;
    // Each box in the table gets a count, 0 if it had none, so LoadBox has to run before. The file
    // is written once after the loop, and only if something was added.
    for (auto& [id, row] : goods.dicBox)
        if (!Box->dicBoxCount.Contains(id)) {
            Box->dicBoxCount.Set(id, 0);
            added = true;
        }
    if (added) {
        Box->AfterRead();
        Box->Save();
    }
}

// The chosen preset and the unlocks come from this device, the rest of the record from the server.
void LoadServerAwakenSlots(cAwakenData data) {
    const cAwakenData local = cAwakenData::Load(data);
    data.usePreset = local.usePreset;
    data.awakenUnlock = local.awakenUnlock;
    AwakenSlot = std::move(data);
    SaveAwakenPreset();
}

// Builds the awakening's share of the stats from nothing: reset, add each ability of the chosen
// preset, then total up. Without the reset a second call would count the abilities twice.
void StartSetAwakenPreset() {
    BuffMgr& totals = BuffMgr::Instance;
    totals.AwakenReset();
    // A negative preset turns into a huge number here and fails the size check, so no ability is
    // added.
    const auto preset = static_cast<size_t>(AwakenSlot->usePreset);
    if (preset < AwakenSlot->extras.size())
        for (int id : AwakenSlot->extras[preset])
            if (const dExtraAbility* ability = weapons.extraAbilities.Find(id))
                totals.ChangeAwakenStat(ability->abilityType, ability->abilityValue, false);
    totals.CalcAllStat();
    SaveAwakenPreset();
}

// Unlike LoadGoods, a missing record replaces what is held with an empty one.
void LoadAdBuffData(std::optional<cAdBuffLevel> adbuffdata) {
    if (!adbuffdata) {
        PlayBuff = cAdBuffLevel();
        return;
    }
    const cAdBuffLevel local = cAdBuffLevel::Load(*adbuffdata);
    adbuffdata->adTimer = local.adTimer;
    adbuffdata->atkExp = local.atkExp;
    adbuffdata->expExp = local.expExp;
    adbuffdata->goldExp = local.goldExp;
    PlayBuff = std::move(adbuffdata);
}

void LoadPlayerTotalRecordPlay(cTotalRecord record, bool bloadLocal) {
    const cTotalRecord local = cTotalRecord::Load(record);
    record.bReadPrologue = local.bReadPrologue;
    if (bloadLocal) record.Localdatas = local.Localdatas;
    PlayerTotalRecord = std::move(record);
}

void LoadPlayerDailyRecord(cDailyRecord record) {
    PlayerDailyRecord = cDailyRecord::Load(PlayerDailyRecord ? *PlayerDailyRecord : record);
}

void LoadPlayerDailyRecordPlay(cDailyRecord record) {
    PlayerDailyRecord = std::move(record);
}

void LoadRewardEvnetPlay(std::optional<cRewardEvent> rewardEvent) {
    events.playEventReward = std::move(rewardEvent);
}

void LoadBookPlay(const std::vector<nIdLvInfo>& datas) {
    // Summed again from zero, so loading twice doesn't double it: books of levels 2 and 3 give 5.
    books.iBookLv = 0;
    // LoadBook must have filled dicBookIdMon, which leads from the row's sid to the monster that
    // keys dicBook. Rows with an unknown sid are skipped.
    for (auto& play : datas)
        if (const int* monster = books.dicBookIdMon.Find(play.sid)) {
            dBook& book = books.dicBook[*monster];
            book.lv = play.lv;
            book.cnt = play.cnt;
            books.iBookLv += play.lv;
        }
    // Only the counts come from the file, 0 where it has none; the levels stay the server's.
    if (bLoadLocalBook)
        for (auto& [monster, book] : books.dicBook)
            book.cnt = Saves().Load(std::to_string(book.id), 0, SaveFiles::book);
}

}  // namespace DataHandler
