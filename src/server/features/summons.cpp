/*
 * Turns payments and watched advertisements into random prizes, and reached summon levels into
 * rewards. Buy and SummonForAdvertisement check and settle their own conditions, then both go
 * through Summon, which builds the pool, counts the draws and grants what DrawFrom returns. For
 * kinds with levels, a draw uses the odds of the current level and may raise it, so later draws of
 * the same request can have other odds. ClaimReward reads the level that those draws have raised.
 */
#include "server/features/summons.h"

#include <algorithm>
#include <array>
#include <map>

#include "data/records/answers/player.h"
#include "data/records/currency.h"
#include "data/rules/summon_rules.h"
#include "server/answers.h"
#include "server/odds.h"
#include "server/tables/master_tables.h"

namespace {

struct Prize {
    // The default comparison goes through the fields from left to right, so rarity has to stay
    // first for the map in DrawFrom to end with the rarest prizes.
    int rarity, grade, type, id;
    auto operator<=>(const Prize&) const = default;
};

// The prizes that a request can draw. Without odds all are equally likely.
struct PrizePool {
    std::vector<Prize> prizes;
    // Points into the master tables; null means that no grade is rolled.
    const std::vector<int>* gradeOdds = nullptr;

    template <class Row>
    void Add(int type, const Rows<Row>& rows) {
        for (const Row& row : *rows) {
            prizes.push_back({row.rarity, 0, type, row.id});
            if constexpr (requires { row.grade; }) prizes.back().grade = row.grade;
        }
    }

    // Narrows a copy of the prizes by a rolled rarity, then by a rolled grade, and picks one of
    // the rest. A rank that no candidate has is ignored, so the candidates never run out if the
    // pool has a prize: if rarity 4 is rolled but only 1 to 3 are present, all stay.
    Prize Draw(const std::vector<int>* rarityOdds, Random& random) const {
        std::vector<Prize> candidates = prizes;
        const auto narrow = [&](const std::vector<int>* odds, int Prize::* rank) {
            if (!odds) return;
            const int rolled = RollNumber(*odds, random);
            if (std::ranges::count(candidates, rolled, rank) > 0)  // Perhaps no prize has this rank.
                std::erase_if(candidates, [&](const Prize& prize) { return prize.*rank != rolled; });
        };
        narrow(rarityOdds, &Prize::rarity);
        narrow(gradeOdds, &Prize::grade);
        return random.Pick(candidates);
    }
};

const std::vector<dGachaLevel>& LevelsOf(const Call& call, eGachaType type) {
    // The enum's value is the index, so the order must match eGachaType.
    constexpr std::array<Rows<dGachaLevel> nSystemData::*, 3> tables = {
        &nSystemData::sysGachaWeaponCount, &nSystemData::sysGachaSkillCount, &nSystemData::sysGachaPetCount};
    return *(call.tables.Data().*tables.at(size_t(type)));
}

// Treasures at their highest level are left out, so a player who has maxed them all gets an empty
// pool.
PrizePool PoolOf(const Call& call, eGachaType type) {
    const nSystemData& tables = call.tables.Data();
    PrizePool pool;
    switch (type) {
        case eGachaType::Weapon:
            pool.Add(GoodsType::Weapon, tables.sysGearWeapon);
            pool.gradeOdds = &*tables.sysGachaWeaponGrade;
            break;
        case eGachaType::Skill:
            pool.Add(GoodsType::ActiveSkill, tables.sysCharSkillActive);
            pool.Add(GoodsType::PassiveSkill, tables.sysCharSkillPassive);
            break;
        case eGachaType::Pet: pool.Add(GoodsType::Pet, tables.sysPet); break;
        case eGachaType::Treasure:
            for (const dTreasure& treasure : *tables.sysGearTreasure) {
                const nIdLvInfo* owned = FindRow(call.play().playGearTreasure, treasure.id);
                if (!owned || owned->lv < treasure.maxLv)
                    pool.prizes.push_back({0, 0, GoodsType::Treasure, treasure.id});
            }
    }
    return pool;
}

// Draws one prize. The draw counts towards the summon level at once, so that ten draws in one summon are
// worth as much as ten summons of one.
Prize DrawOne(Call& call, eGachaType type, const PrizePool& pool) {
    const SummonRules::Kind& kind = SummonRules::KindOf(type);
    if (!kind.HasLevels()) return pool.Draw(nullptr, call.random);
    const std::vector<dGachaLevel>& levels = LevelsOf(call, type);
    cPlayData& user = *call.play().playUser;
    // Levels count from 1 and rows from 0. Out of 10 rows, level 0 reads the first and level 12
    // the last.
    const int row = std::clamp(user.*kind.level, 1, int(levels.size())) - 1;
    const Prize prize = pool.Draw(&levels[row].props, call.random);
    AddClamped(user.*kind.draws, 1);
    // Raised only after the draw, so the new odds apply from the next one. The level doesn't fall,
    // even if LevelAt gives less for the draws so far.
    user.*kind.level = std::max(user.*kind.level, SummonRules::LevelAt(levels, user.*kind.draws));
    return prize;
}

// Returns the prizes in the order of the draws. If there are many, groups equal ones and puts the rarest
// last.
std::vector<nGoods> DrawFrom(Call& call, eGachaType type, const PrizePool& pool, int draws) {
    const bool grouped = SummonRules::IsGrouped(*call.tables.Data().constData, draws);
    std::vector<nGoods> goods;
    std::map<Prize, int> amounts;
    for (int i = 0; i < draws; i++) {
        const Prize prize = DrawOne(call, type, pool);
        if (grouped)
            amounts[prize]++;
        else
            goods.emplace_back(prize.type, prize.id, 1);
    }
    for (const auto& [prize, amount] : amounts) goods.emplace_back(prize.type, prize.id, amount);
    return goods;
}

Reply<nGoodsGet> Summon(Call& call, eGachaType type, int draws) {
    const SummonRules::Kind& kind = SummonRules::KindOf(type);
    const PrizePool pool = PoolOf(call, type);
    // Draw needs at least one prize to pick from.
    if (pool.prizes.empty()) return eErrorCode::NOT_MATCHED_COND;
    const dConst& rules = *call.tables.Data().constData;
    // A kind without an openStage is open from the start.
    if (kind.openStage && call.play().playUser->clearStage < rules.*kind.openStage)
        return eErrorCode::NOT_MATCHED_COND;

    call.player().CountDeed(kind.drawsEver, kind.drawsToday, draws);
    return GrantAndAnswer(call.player(), DrawFrom(call, type, pool, draws));
}

bool IsOffered(const dConst& rules, int draws) {
    for (int button = 0; button < SummonRules::ButtonCount; button++)
        if (SummonRules::DrawsOfButton(rules, button) == draws) return true;
    return false;
}

}  // namespace

Reply<nGoodsGet> Summons::Buy(Call& call, eGachaType type, const nGachaType& payment) {
    const SummonRules::Kind& kind = SummonRules::KindOf(type);
    const dConst& rules = *call.tables.Data().constData;
    const int draws = call.pathNumber;
    const bool tickets = payment.gachaType == SummonRules::Tickets;
    // The number comes from the request, so one that no button offers is refused before it enters
    // the price.
    if (!IsOffered(rules, draws) || (!tickets && payment.gachaType != SummonRules::Gems))
        return eErrorCode::BAD_REQUEST_VALIDATION;
    // Ten draws cost ten tickets, or 500 gems at a price of 50.
    const BigInt price = BigInt(draws) * (tickets ? 1 : rules.*kind.price);
    if (!Pay(call.player(), GoodsType::Currency, tickets ? kind.ticket : Currency::Gems, price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    return Summon(call, type, draws);
}

Reply<nGoodsGet> Summons::SummonForAdvertisement(Call& call, eGachaType type, const nGachaType&) {
    const SummonRules::Kind& kind = SummonRules::KindOf(type);
    const dConst& rules = *call.tables.Data().constData;
    std::vector<int>& summonAdsToday = call.player().summonAdsToday;
    // The list holds one entry for each advertisement, so every kind has its own limit: with
    // entries 0, 1, 0 and a limit of 2, kind 0 is refused and kind 1 is not.
    if (std::ranges::count(summonAdsToday, int(type)) >= rules.gachaAdCnt) return eErrorCode::UNABLE_REWARD;
    summonAdsToday.push_back(int(type));

    // Read before CountDeed counts this advertisement, so the number of draws depends on the
    // earlier ones alone.
    const int draws = SummonRules::DrawsPerAd(rules, (*call.play().playRecordTotal).*kind.adsEver);
    call.player().CountDeed(kind.adsEver, kind.adsToday);
    return Summon(call, type, draws);
}

Reply<nGoodsGet> Summons::ClaimReward(Call& call, eGachaType type, const nIdCnt&) {
    const SummonRules::Kind& kind = SummonRules::KindOf(type);
    const std::vector<dGachaLevel>& levels = LevelsOf(call, type);
    cPlayData& user = *call.play().playUser;
    const int level = SummonRules::FindClaimableLevel(kind, levels, user);
    if (level == 0) return eErrorCode::UNABLE_REWARD;
    user.*kind.claimed = level;
    const dGachaLevel& row = levels[level - 1];
    return GrantAndAnswer(call.player(), {nGoods(row.rewardType, row.rewardId, row.rewardCount)});
}
