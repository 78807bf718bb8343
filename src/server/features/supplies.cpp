/*
 * Handles crates and the upgrades that improve them. Collect turns waited time into crates, Open
 * rolls an offer and keeps it on the player, and Choose pays a crate for one piece and clears the
 * offer, so that the next Open rolls anew. Upgrade sets an end time that Shorten and Complete
 * bring forward, and all three answer through AnswerUpgrade. The supply's level links both halves,
 * as RollPiece takes the rarity odds from it.
 */
#include "server/features/supplies.h"

#include <algorithm>

#include "data/records/answers/armor.h"
#include "data/records/currency.h"
#include "data/rules/supply_rules.h"
#include "server/abilities.h"
#include "server/answers.h"
#include "server/odds.h"
#include "server/tables/master_tables.h"

using enum eErrorCode;

namespace {

// Indexed by rarity - 1: rarities 1 and 2 get no extra abilities, rarity 7 gets four. If
// Rarities::Highest grows, the new entries are 0 until they are filled in.
constexpr int AbilitiesByRarity[Rarities::Highest] = {0, 0, 1, 1, 2, 3, 4};

const dConst& Rules(const Call& call) {
    return *call.tables.Data().constData;
}

cArmor RollPiece(Call& call, int id, int part) {
    const nSystemData& tables = call.tables.Data();
    const int level = std::clamp(call.play().playSupply->supplyLv, 1, int(tables.sysSupply->size()));
    cArmor piece{.id = id,
                 .type = part,
                 .rarity = RollNumber((*tables.sysSupply)[level - 1].rateRarity, call.random),
                 .grade = RollNumber(*tables.sysSupplyRateGrade, call.random)};
    // Puts rarity and grade on one common scale: with five grades, rarity 3 and grade 2 make 2 * 5
    // + 2 = 12.
    piece.lv = (piece.rarity - 1) * Rarities::HighestGrade + piece.grade;
    // A rarity above the highest counts as the highest, which keeps the index inside the array.
    while (std::ssize(piece.extras) < AbilitiesByRarity[std::min(piece.rarity, Rarities::Highest) - 1]) {
        const dExtraAbility& ability = RollAbility(call);
        piece.extras.push_back({ability.abilityType, ability.abilityValue});
    }
    return piece;
}

// Returns pieces of different parts, so that there is something to choose.
std::vector<cArmor> RollOffer(Call& call) {
    std::vector<cArmor> offer;
    std::vector parts{GoodsType::ArmorCap,    GoodsType::ArmorUniform, GoodsType::ArmorBoot,
                      GoodsType::ArmorHelmet, GoodsType::ArmorVest,    GoodsType::ArmorGlove};
    for (int id = 1; id <= SupplyRules::PiecesPerCrate; id++) {
        const int part = call.random.Pick(parts);
        // A part is taken out once picked, so PiecesPerCrate must not exceed the six parts.
        std::erase(parts, part);
        offer.push_back(RollPiece(call, id, part));
    }
    return offer;
}

bool HasRoomForArmor(const Call& call) {
    std::ptrdiff_t pieces = 0;
    // Relies on the armor parts having consecutive numbers. The limit is for all parts together.
    for (int part = GoodsType::ArmorCap; part <= GoodsType::ArmorGlove; part++)
        pieces += std::ssize(ArmorOf(call.player(), part));
    return pieces < Rules(call).armorMaxCnt;
}

nSupplyResult AnswerUpgrade(const Call& call) {
    // Finishes a due upgrade first, so that the answer already shows it.
    SupplyRules::FinishIfDue(*call.play().playSupply, call.now);
    return MakeAnswer<nSupplyResult>(call.player());
}

}  // namespace

// The time since the last crate came still counts for the next one. While the storage is full, no crate is on
// its way, so then the wait for the next one begins now.
Reply<nSupplyResult> Supplies::Collect(Call& call, const nIdCnt&) {
    cSupplyData& supply = *call.play().playSupply;
    const int crates = SupplyRules::WaitingCrates(supply, Rules(call), call.now);
    if (crates == 0) return UNABLE_REWARD;
    const bool full = crates == Rules(call).supplyMaxCharge;
    // With a charge time of 60 minutes, two crates move the time on by 120, so 30 minutes waited
    // beyond that are kept.
    supply.lastSupplyTime =
        full ? call.now : supply.lastSupplyTime.AddMinutes(crates * Rules(call).supplyChargeTime);
    Grant(call.player(), GoodsType::Supply, 0, crates);
    return MakeAnswer<nSupplyResult>(call.player());
}

Reply<nSupplyOpenResult> Supplies::Open(Call& call, const nIdCnt&) {
    if (call.play().playSupply->supply <= 0) return NOT_ENOUGH_SUPPLY;
    if (!HasRoomForArmor(call)) return NOT_MATCHED_COND;
    std::vector<cArmor>& offer = call.player().supplyOffer;
    if (offer.empty()) offer = RollOffer(call);
    return nSupplyOpenResult{offer};
}

Reply<nSupplySelectResult> Supplies::Choose(Call& call, const nIdTypeLock& request) {
    Player& player = call.player();
    const auto piece = std::ranges::find(player.supplyOffer, request.sid, &cArmor::id);
    if (piece == player.supplyOffer.end() || piece->type != request.type) return SUPPLY_NO_SELECT;
    // Checked again, as armor may have come in since Open.
    if (!HasRoomForArmor(call)) return NOT_MATCHED_COND;
    // Paid after the other checks, so a choice that they refuse costs no crate.
    if (!Pay(player, GoodsType::Supply, 0, 1)) return NOT_ENOUGH_SUPPLY;
    auto answer = MakeAnswer<nSupplySelectResult>(player);
    answer.playArmor = GrantArmor(player, *piece);
    // The iterator piece points into the offer, so the offer can be cleared only after GrantArmor
    // has used it.
    player.supplyOffer.clear();
    return answer;
}

Reply<nSupplyResult> Supplies::Upgrade(Call& call, const nIdCnt&) {
    cSupplyData& supply = *call.play().playSupply;
    const dSupply* next = SupplyRules::NextLevel(supply, *call.tables.Data().sysSupply);
    if (!next) return SUPPLY_MAX_LV;
    if (SupplyRules::IsUpgrading(supply) || call.play().playUser->clearStage < next->openStage)
        return NOT_MATCHED_COND;
    if (!Pay(call.player(), GoodsType::Blueprint, 0, next->buyingCnt)) return NOT_ENOUGH_CURRENCY;
    supply.upgradeLv = supply.supplyLv + 1;
    supply.upgradeTime = call.now.AddMinutes(next->upgradeTime);
    supply.upgradeAdsCnt = Rules(call).supplyUpgradeAdsCnt;
    return AnswerUpgrade(call);
}

Reply<nSupplyResult> Supplies::Shorten(Call& call, const nIdCnt&) {
    cSupplyData& supply = *call.play().playSupply;
    if (!SupplyRules::IsUpgrading(supply)) return SUPPLY_NOT_UPGRADE;
    if (supply.upgradeAdsCnt <= 0) return SUPPLY_NO_ADS;
    supply.upgradeAdsCnt--;
    // If this moves the end into the past, the upgrade is due and AnswerUpgrade finishes it.
    supply.upgradeTime = supply.upgradeTime.AddMinutes(-Rules(call).supplyUpgradeAdsTime);
    return AnswerUpgrade(call);
}

Reply<nSupplyResult> Supplies::Complete(Call& call, const nIdCnt&) {
    cSupplyData& supply = *call.play().playSupply;
    if (!SupplyRules::IsUpgrading(supply)) return SUPPLY_NOT_UPGRADE;
    // FinishPrice needs the planned end, so it has to run before upgradeTime is overwritten below.
    if (!Pay(call.player(), GoodsType::Currency, Currency::Gems,
             SupplyRules::FinishPrice(supply, Rules(call), call.now)))
        return NOT_ENOUGH_CURRENCY;
    supply.upgradeTime = call.now;
    return AnswerUpgrade(call);
}
