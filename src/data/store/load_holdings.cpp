// The loaders of what the player holds: levels, counts and marks in the rows of the master tables.
#include <algorithm>

#include "core/time_utils.h"
#include "data/store/arcade.h"
#include "data/store/buff_mgr.h"
#include "data/store/char_stats.h"
#include "data/store/dungeons.h"
#include "data/store/events.h"
#include "data/store/guild.h"
#include "data/store/loading.h"
#include "data/store/mail.h"
#include "data/store/makeup.h"
#include "data/store/player.h"
#include "data/store/pvp.h"
#include "data/store/quests.h"
#include "data/store/rows.h"
#include "data/store/shop.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

// Unknown ids are skipped, and rows that the answer does not name keep their level.
void LoadLevels(OrderedMap<int, dCharStat>& stats, const std::vector<nIdLv>& levels) {
    for (auto& entry : levels)
        if (dCharStat* stat = stats.Find(entry.sid)) stat->level = entry.lv;
}

}  // namespace

void LoadCharStatsPlay(const std::vector<nIdLv>& levels) {
    LoadLevels(charStats.dicCharStat, levels);
}

void LoadCharLvPointsPlay(const std::vector<nIdLv>& levels) {
    LoadLevels(charStats.dicCharLvPoint, levels);
}

void LoadWeaponsPlay(const std::vector<nIdLvInfo>& holdings) {
    // The counters are built anew from the answer, so loading twice does not double them. The -1
    // stays if no weapon qualifies.
    weapons.iWeaponHave = weapons.iWeaponLv = 0;
    weapons.iWeaponLastHave = -1;
    std::pair best{0, 0};
    for (auto& entry : holdings) {
        dGear* weapon = weapons.dicWeapon.Find(entry.sid);
        if (!weapon) continue;
        weapon->have = entry.have;
        weapon->count = entry.cnt;
        weapon->awaken = entry.awaken;
        weapon->level = entry.lv;
        // Extra effects are taken over only for weapons that can awaken more than once; others
        // keep what their row has.
        if (weapon->maxAwaken > 1) weapon->extraEffects = entry.extras;
        // Rows that are not owned still got their values above, but they do not count towards the
        // totals.
        if (!weapon->have) continue;
        weapons.iWeaponHave++;
        weapons.iWeaponLv += weapon->level;
        // Pairs compare rarity first and grade second: rarity 3, grade 1 beats rarity 2, grade 5.
        // Equal worth keeps the earlier entry, so iWeaponLastHave is the first of the best weapons
        // in the answer, not the latest gained.
        if (std::pair worth{weapon->rarity, weapon->grade}; worth > best) {
            best = worth;
            weapons.iWeaponLastHave = entry.sid;
        }
    }
    // Has to follow the loop, as it reads the `have` marks set there.
    LoadCurWeaponHave();
}

void LoadCurWeaponHave() {
    // One zeroed counter per rarity; starting over keeps repeated calls from adding up.
    weapons.arrHaveWeapon.assign(cGoods::RMax, 0);
    for (auto& [id, weapon] : weapons.dicWeapon)
        if (weapon.have) AddHaveWeapon(weapon.rarity);
}

void LoadGearTreasuresPlay(const std::vector<nIdLvInfo>& holdings) {
    treasures.iTreasureHave = treasures.iTreasureLv = 0;
    for (auto& entry : holdings) {
        dTreasure* treasure = treasures.dicGearTreasure.Find(entry.sid);
        if (!treasure) continue;
        treasure->have = entry.have;
        treasure->count = entry.cnt;
        // A treasure that is not owned gets level 0, so the sum below holds only levels of owned
        // ones.
        treasure->level = entry.have ? entry.lv : 0;
        treasures.iTreasureHave += entry.have;
        treasures.iTreasureLv += treasure->level;
    }
}

// `effects` false stores the record alone, for a caller that has the effects worked out later, as
// CalcHoldings does. A missing record changes nothing.
void LoadMakeupPlay(std::optional<cMakeup> record, bool effects) {
    if (!record) return;
    makeupPlay = std::move(record);
    if (effects) CalcMakeupEffect(true);
}

// The level's row and the level it starts at are looked up for each of the five effects.
// makeupPlay has to be held already.
void CalcMakeupEffect(bool recalc) {
    const int level = makeupPlay->lv;
    auto value = [&](eEffectType type) {
        return GetMakeupEfcValue(type, level, GetMakeupEfcMinLv(level), GetMakeupEfc(level));
    };
    using enum eEffectType;
    BuffMgr::Instance.SetMakeup(value(AtkBuff), value(HpBuff), value(DefBase), value(NormalAtk),
                                value(SkillDamage), recalc);
}

// Unlike the loaders that skip a missing record, this one clears the held trade.
void LoadPlayEventTrade(std::optional<cEventItem> data) {
    events.playEventTrade = std::move(data);
}

// Goes entry by entry, so quests the answer does not name stay as they are.
void LoadPlayEventQuestPlay(const std::vector<cQuestEvent>& datas) {
    for (auto& quest : datas) quests.playQuestEvent.Set(quest.sid, quest);
}

void LoadShopPlay(const std::vector<sShopPlay>& entries) {
    const DateTime now = TimeUtils::Now();
    for (auto& entry : entries) {
        dShop* row = shop.dicShop.Find(entry.sid);
        if (!row) continue;
        // An expired entry starts again with nothing bought. Its refresh time is set to the
        // maximum, so the old time no longer counts, while totalCnt is kept as it runs across
        // periods.
        const bool over = entry.refreshAt <= now;
        row->buyCnt = over ? 0 : entry.buyCnt;
        row->refreshAt = over ? DateTime::Max() : entry.refreshAt;
        row->totalCnt = entry.totalCnt;
    }
    using enum eShopType;
    // Both groups of shop lists are sorted again even if the answer had no entries.
    for (auto type : {Dia, CostumeCloth, CostumeWeapon, General, Mileage, Arcade, Guild})
        SortShopIdsOrder(type);
    for (auto type : {Event, SpecialPack, CostumePack}) SortShopIdsOrderLimit(type);
}

namespace {

constexpr double mailMinutes = 5;  // a list from the server is good that long

}  // namespace

// A missing list is stored as an empty one, so Mails is held afterwards and its size can be read.
// Only an answer from the server moves the refresh time: one at 12:00 is good until 12:05.
void LoadMail(Rows<dMail> mails, bool updateCount, bool fromServer) {
    mail.Mails = mails ? std::move(*mails) : std::vector<dMail>();
    if (updateCount) MailCount = static_cast<int>(mail.Mails->size());
    if (fromServer) MailRefreshTime = TimeUtils::Now().AddMinutes(mailMinutes);
}

// Works like LoadMail, but read mails have no counter to update.
void LoadMailRead(Rows<dMail> mails, bool fromServer) {
    mail.MailReads = mails ? std::move(*mails) : std::vector<dMail>();
    if (fromServer) MailReadRefreshTime = TimeUtils::Now().AddMinutes(mailMinutes);
}

void LoadPvpPlay(cPvpPlay play, dRank rank) {
    UpdatePvpPlay(std::move(play));
    pvpMyRank = std::move(rank);
    // Tiers count from 1 and the lookup from 0. The rank is read from pvpMyRank because `rank` was
    // moved from in the line before.
    BuffMgr::Instance.SetPvpTier(GetPvpTier(pvpMyRank->tier - 1).abilityValue);
}

void LoadGuildMyPlay(std::optional<cGuildPlay> data) {
    if (data) guildMyPlay = std::move(data);
}

void UpdateGuildMyQuest(const std::vector<cGuildQuestPlay>& entries) {
    // Both times are taken once, so all entries are judged by the same moment and get the same
    // next refresh.
    const DateTime now = TimeUtils::Now(), next = TimeUtils::NextDayUtc();
    for (auto& entry : entries) {
        cGuildQuestTotal* quest = guildQuests.Find(entry.sid);
        if (!quest) continue;
        quest->SetPlay(entry);
        if (quest->refreshAt <= now) {
            quest->cond = 0;
            quest->refreshAt = next;
        }
    }
}

void LoadGuildPlay(std::optional<cGuild> data) {
    // Dropping the record here leaves guildPlay empty for a player without a guild.
    if (data && data->lv == 0) data.reset();
    guildPlay = std::move(data);
}

void LoadGuildPlayFacility(const std::vector<cGuildFacility>& facilities) {
    for (size_t i = 0; i < facilities.size() && i < guildFacility.size(); i++)
        guildFacility[i] = facilities[i];
    // Goes over all slots, not just those received. An empty list gives no row, so every effect
    // becomes 0; otherwise level 1 reads row 0.
    for (size_t i = 0; i < guildFacility.size(); i++) {
        const auto* row = facilities.empty() ? nullptr : RowAt(guildFacilityLvs[i], guildFacility[i].lv - 1);
        BuffMgr::Instance.SetGuildEfc(GuildFacilityEffects[i], row ? row->abilityValue : 0);
    }
}

void LoadGuildMyPlayFacility(cGuildFacilityPlay data) {
    // The check is made before storing, so an outdated day never reaches guildMyFacility.
    if (data.refreshAt <= TimeUtils::Now()) data = cGuildFacilityPlay::LocalData(TimeUtils::NextDayUtc());
    guildMyFacility = std::move(data);
}

void LoadArcadePlay(std::optional<cArcadePlay> play) {
    // The earlier record stays if the answer has none.
    if (play) arcadePlay = std::move(play);
}

}  // namespace DataHandler
