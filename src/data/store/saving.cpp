/*
 * Writes the player's data to the device and builds the body of a save to the server. Two flags in
 * `player` follow the server save: needsServerSave says that something changed, and saveRuns that
 * such a change is on its way. Sending moves the first into the second, and a failure brings it
 * back. GetSaveData gathers copies of the records and touches neither flag.
 */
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

void NoteChange() {
    player.needsServerSave = true;
}

void SaveData() {
    // Without the player's record nothing at all is written, not even the goods.
    if (!PlayData) return;
    Goods->Save();
    PlayData->Save();  // no older than the gold: with equal times the server's copy is as good
    UsedGoods->SaveUsed();
    inventory.boxes->Save();
    PlayerTotalRecord->Save();
    PlayerDailyRecord->Save();
    SavePass();
    SaveBook();
}

void SavePass() {
    // Only the progress is stored, under the id of the pass.
    auto save = [](const dPass& pass) {
        SaveFiles::Save(std::to_string(pass.id), pass.progress, SaveFiles::pass);
    };
    for (auto& [condition, pass] : passes.standing) save(pass);
    // The event pass is optional and held apart from the standing ones, so it needs its own call.
    if (passes.event) save(*passes.event);
}

void SaveBook() {
    for (auto& [monster, book] : books.rows)
        SaveFiles::Save(std::to_string(book.id), book.cnt, SaveFiles::book);
    // The time goes in after the counts, under a key of its own among the book files.
    SaveFiles::Save(Global::BookLocalKey, TimeUtils::Now(), SaveFiles::book);
}

void NoteServerSaveSent() {
    // Takes the flag and clears it in one step. A change noted after this raises needsServerSave
    // again, so it waits for the next save instead of being taken for sent.
    player.saveRuns = std::exchange(player.needsServerSave, false);
}

void NoteServerSaveFailed() {
    // Either flag is enough: a change made while the save was under way must stay noted, even if
    // the failed save carried none.
    player.needsServerSave = player.needsServerSave || player.saveRuns;
}

nSaveData GetSaveData() {
    nSaveData data;
    data.playUser = PlayData.Copy();
    data.playCurrency = Goods.Copy();
    data.playBox = GetBoxList();
    // Worked out from the stat totals at the moment of the call, not read from a stored record.
    data.playUserInfo = GetStrengthInfo();
    data.playRecordTotal = PlayerTotalRecord.Copy();
    data.playRecordDaily = PlayerDailyRecord.Copy();
    data.playEventRoulette = events.roulette.play.Copy();
    data.playEventRaise = events.raise.play.Copy();
    data.playEventTrade = events.trade.play.Copy();
    return data;
}

nUserInfo GetStrengthInfo() {
    const StatTotals& totals = StatTotals::Instance;
    nUserInfo info;
    info.battlePower = totals.BattlePower();
    // Leaves out the advertising buff, whereas battlePower above is based on Attack(), which
    // counts it.
    info.atk = totals.AttackWithoutAdBuff();
    info.hp = totals.Health();
    info.def = totals.Defense();
    // Rate gives the total as an int, while Total keeps the 64 bits; both are in millionths, so
    // 1,000,000 stands for 100%.
    info.pierce = static_cast<float>(totals.Rate(eEffectType::Pierce));
    info.critRate = totals.Rate(eEffectType::CrtRate);
    info.critDamage = static_cast<float>(totals.Rate(eEffectType::CrtDam));
    info.atkSpeed = static_cast<float>(totals.Total(eEffectType::Spd));
    info.movSpeed = static_cast<float>(totals.Total(eEffectType::Mov));
    info.goldRate = static_cast<float>(totals.Total(eEffectType::GoldDropRate));
    info.expRate = static_cast<float>(totals.Total(eEffectType::ExpDropRate));
    info.boxRate = static_cast<float>(totals.Total(eEffectType::ChestDropRate));
    info.skillDmg = static_cast<float>(totals.Total(eEffectType::SkillDamage));
    info.skillReuseDec = static_cast<float>(totals.Total(eEffectType::SkillCoolDec));
    info.healPerSec = static_cast<float>(totals.Total(eEffectType::HealPerSec));
    return info;
}

}  // namespace DataHandler
