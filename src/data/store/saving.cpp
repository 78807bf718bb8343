#include "data/store/saving.h"

#include "core/global.h"
#include "core/time_utils.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "data/store/books.h"
#include "data/store/conditions.h"
#include "data/store/events.h"
#include "data/store/goods.h"
#include "data/store/passes.h"
#include "data/store/player.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

void SaveData() {
    if (!PlayData) return;
    Goods->Save();
    PlayData->Save();  // no older than the gold: with equal times the server's copy is as good
    UsedGoods->SaveUsed();
    Box->Save();
    PlayerTotalRecord->Save();
    PlayerDailyRecord->Save();
    SavePass();
    SaveBook();
}

void SavePass() {
    auto save = [](const dPass& pass) {
        SaveFiles::Save(std::to_string(pass.id), pass.progress, SaveFiles::pass);
    };
    for (auto& [condition, pass] : passes.passRows) save(pass);
    if (passes.passEvent) save(*passes.passEvent);
}

void SaveBook() {
    for (auto& [monster, book] : books.bookRows)
        SaveFiles::Save(std::to_string(book.id), book.cnt, SaveFiles::book);
    SaveFiles::Save(Global::BookLocalKey, TimeUtils::Now(), SaveFiles::book);
}

void OnSaveDataServer() {
    player.saveRuns = std::exchange(IsNeedDataSave, false);
    player.sentPoints = std::exchange(player.newPoints, 0);
}

void OnSaveDataServerFail() {
    IsNeedDataSave = IsNeedDataSave || player.saveRuns;
    player.newPoints += std::exchange(player.sentPoints, 0);
}

nSaveData GetSaveData() {
    nSaveData data;
    data.playUser = PlayData.Copy();
    data.playCurrency = Goods.Copy();
    data.playBox = GetBoxPlayDatas();
    data.playUserInfo = GetMyInfo();
    data.playRecordTotal = PlayerTotalRecord.Copy();
    data.playRecordDaily = PlayerDailyRecord.Copy();
    data.playEventRoulette = events.playEventRoulette.Copy();
    data.playEventRaise = events.playEventRaise.Copy();
    data.playEventTrade = events.playEventTrade.Copy();
    return data;
}

nUserInfo GetMyInfo() {
    const StatTotals& totals = StatTotals::Instance;
    nUserInfo info;
    info.battlePower = totals.GetBattlePower();
    info.atk = totals.GetCharAtkExcAd();
    info.hp = totals.GetCharHp();
    info.def = totals.GetCharDef();
    info.pierce = static_cast<float>(totals.GetCharPierce());
    info.critRate = totals.GetCharCrtRate();
    info.critDamage = static_cast<float>(totals.GetCharCrtDam());
    info.atkSpeed = static_cast<float>(totals.GetCharSpd());
    info.movSpeed = static_cast<float>(totals.GetCharMov());
    info.goldRate = static_cast<float>(totals.GetGoldDropRate());
    info.expRate = static_cast<float>(totals.GetExpDropRate());
    info.boxRate = static_cast<float>(totals.GetChestDropRate());
    info.skillDmg = static_cast<float>(totals.GetSkillDamage());
    info.skillReuseDec = static_cast<float>(totals.GetSkillCooldownReduce());
    info.healPerSec = static_cast<float>(totals.GetHpHealPerSec());
    return info;
}

}  // namespace DataHandler
