/*
 * Holds the rules by which draws, advertisements and levels of summons are counted. KindOf gives
 * the member pointers for one kind, through which shared code such as FindClaimableLevel reaches
 * that kind's fields in the player's records. The other functions work on table rows and plain
 * counts, and nothing here changes a record.
 */
#include "data/rules/summon_rules.h"

#include <algorithm>

#include "data/records/constants.h"
#include "data/records/currency.h"
#include "data/records/play_records.h"
#include "data/records/player.h"

const SummonRules::Kind& SummonRules::KindOf(eGachaType type) {
    using Total = cTotalRecord;
    using Daily = cDailyRecord;
    using User = cPlayData;
    // Indexed by the value of eGachaType, so the rows must keep its order. The last row stops
    // early, which leaves its level and advertisement members null.
    static constexpr Kind kinds[KindCount] = {
        {Currency::WeaponTicket, &dConst::gachaWeaponPrice, nullptr, &Total::gachaWeaponCnt,
         &Daily::gachaWeaponCnt, &User::gachaWeaponLv, &User::gachaWeaponExp, &User::gachaWeaponReward,
         &Total::gachaWeaponAdCnt, &Daily::gachaWeaponAdCnt},
        {Currency::SkillTicket, &dConst::gachaSkillPrice, nullptr, &Total::gachaSkillCnt,
         &Daily::gachaSkillCnt, &User::gachaSkillLv, &User::gachaSkillExp, &User::gachaSkillReward,
         &Total::gachaSkillAdCnt, &Daily::gachaSkillAdCnt},
        {Currency::PetTicket, &dConst::gachaPetPrice, nullptr, &Total::gachaPetCnt, &Daily::gachaPetCnt,
         &User::gachaPetLv, &User::gachaPetExp, &User::gachaPetReward, &Total::gachaPetAdCnt,
         &Daily::gachaPetAdCnt},
        {Currency::TreasureTicket, &dConst::gachaTreasurePrice, &dConst::gearTreasureOpenStage,
         &Total::gachaTreasureCnt, &Daily::gachaTreasureCnt},
    };
    return kinds[int(type)];
}

int SummonRules::DrawsOfButton(const dConst& rules, int buttonIndex) {
    const int counts[ButtonCount] = {rules.firstButtonGacha, rules.secondButtonGacha, rules.thirdButtonGacha,
                                     rules.fourthButtonGacha};
    // The index isn't checked and must be from 0 to 3.
    return counts[buttonIndex];
}

bool SummonRules::IsGrouped(const dConst& rules, int draws) {
    return draws > rules.thirdButtonGacha;
}

int SummonRules::DrawsPerAd(const dConst& rules, int adsEver) {
    // With a minimum of 10 and a maximum of 15, 3 advertisements give 13 draws and 9 give 15. The
    // clamp also keeps the sum small however high the count is.
    return std::min(rules.gachaAdMaxCnt, rules.gachaAdMinCnt + std::clamp(adsEver, 0, rules.gachaAdMaxCnt));
}

int SummonRules::LevelAt(const std::vector<dGachaLevel>& levels, int draws) {
    // Finds the first row that needs more draws than there are; the rows before it are the levels
    // reached. With counts 0, 10 and 30, 10 draws give level 2. The rows must be sorted by cnt.
    const auto next = std::ranges::upper_bound(levels, draws, {}, &dGachaLevel::cnt);
    return std::max(1, int(next - levels.begin()));
}

int SummonRules::FindClaimableLevel(const Kind& kind, const std::vector<dGachaLevel>& levels,
                                    const cPlayData& player) {
    // Reads through the kind's level pointers, so call this only if HasLevels is true.
    const int reached = std::min(player.*kind.level, int(levels.size()));
    // The last claimed level is also the index of the one after it. Levels without a reward are
    // skipped: with 2 claimed, 5 reached and no reward at level 3, the result is 4.
    for (int claimed = std::max(player.*kind.claimed, 0); claimed < reached; claimed++)
        if (levels[claimed].rewardType > 0) return claimed + 1;
    return 0;
}
