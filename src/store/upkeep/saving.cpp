/*
 * Tracks which parts of the store have changed, writes them to the device and builds the body of a
 * save to the server. Marking a change raises one of two device flags and also needsServerSave.
 * SaveChanges lowers the device flags as it writes, while the server's flag is lowered on sending
 * and raised again on failure. The two paths are separate, so a write to the device doesn't cancel
 * a save that the server still needs.
 */
#include "store/upkeep/saving.h"

#include "core/time_utils.h"
#include "data/records/play_data.h"
#include "store/derived/stat_totals.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/upkeep/device_copy.h"

namespace DataHandler {

void MarkHoldingsChanged() {
    player.needsServerSave = player.holdingsChanged = true;
}

void MarkCountersChanged() {
    player.needsServerSave = player.countersChanged = true;
}

void SaveChanges() {
    // Until the player's state is there, nothing is written and the flags stay raised for a later
    // call.
    if (!PlayData) return;
    if (player.holdingsChanged) {
        // Lowered before the write, so that a change marked during it would be written by the next
        // call.
        player.holdingsChanged = false;
        WriteHoldings(TimeUtils::Now());
    }
    if (player.countersChanged) {
        player.countersChanged = false;
        WriteCounters(TimeUtils::Now());
    }
}

void SaveData() {
    CheckAllAchievements();
    // Raises both device flags whatever has changed, but leaves needsServerSave alone.
    player.holdingsChanged = player.countersChanged = true;
    SaveChanges();
}

void OnServerSaveSent() {
    // Changes made while the save is under way raise needsServerSave again, so they aren't
    // mistaken for sent ones.
    player.sentSaveHasChanges = std::exchange(player.needsServerSave, false);
    player.hasNewPoints = false;
}

void OnServerSaveFailed() {
    // After sending with changes the flags are false and true, so a failure gives true. If the
    // save had none, changes marked since then still count.
    player.needsServerSave = player.needsServerSave || player.sentSaveHasChanges;
}

nSaveData GetSaveData() {
    nSaveData data;
    if (PlayData) data.playUser = WithPlayersSets(*PlayData);
    data.playCurrency = Goods.Copy();
    data.playCharEnhanceGold = GetStatLevels(PaidWith::Gold);
    data.playCharEnhancePoint = GetStatLevels(PaidWith::Points);
    data.playBox = GetBoxList();
    data.playUserInfo = GetStrengthInfo();
    data.playRecordTotal = PlayerTotalRecord.Copy();
    // The server's day may begin some seconds before the device's. In between, the device still has
    // yesterday's record, which it mustn't send.
    if (TimeUtils::DayOf(TimeUtils::Now()) <= player.day) data.playRecordDaily = PlayerDailyRecord.Copy();
    data.playEventRoulette = events.roulette.state.Copy();
    data.playEventRaise = events.raise.state.Copy();
    data.playEventTrade = events.trade.state.Copy();
    data.playLedger = inventory.ledger.Copy();
    data.playPass = GetPassProgress();
    return data;
}

nUserInfo GetStrengthInfo() {
    const StatTotals& totals = StatTotals::Instance;
    nUserInfo info;
    info.battlePower = totals.BattlePower();
    info.atk = totals.AttackWithoutBoost();
    info.hp = totals.Health();
    info.def = totals.Defense();
    info.pierce = float(totals.TotalInt(eEffectType::Pierce));
    info.critRate = totals.TotalInt(eEffectType::CrtRate);
    info.critDamage = float(totals.TotalInt(eEffectType::CrtDam));
    info.atkSpeed = float(totals.Total(eEffectType::Spd));
    info.movSpeed = float(totals.Total(eEffectType::Mov));
    info.goldRate = float(totals.Total(eEffectType::GoldDropRate));
    info.expRate = float(totals.Total(eEffectType::ExpDropRate));
    info.boxRate = float(totals.Total(eEffectType::ChestDropRate));
    info.skillDmg = float(totals.Total(eEffectType::SkillDamage));
    info.skillReuseDec = float(totals.Total(eEffectType::SkillCoolDec));
    info.healPerSec = float(totals.Total(eEffectType::HealPerSec));
    return info;
}

}  // namespace DataHandler
