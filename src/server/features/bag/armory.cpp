/*
 * Locks armor and dismantles it into blueprints, one piece at a time or many at once. Both ways
 * end in DismantlePiece, which pays with the piece and grants the blueprints for it.
 */
#include "server/features/bag/armory.h"

#include <algorithm>

#include "data/records/answers/armor.h"
#include "data/rules/bag_rules.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

// Returns a pointer into the player's own list, so Lock can change the piece directly. The pointer
// must not be used once a piece has been removed from that list. Null means that he has no such
// piece.
cArmor* Find(const Call& call, const nIdTypeLock& request) {
    std::vector<cArmor>& pieces = ArmorOf(call.player(), request.type);
    const auto piece = std::ranges::find(pieces, request.sid, &cArmor::id);
    return piece != pieces.end() ? &*piece : nullptr;
}

void DismantlePiece(Call& call, const cArmor& piece) {
    // Worked out before the payment, because `piece` may refer to the very entry that paying
    // removes.
    const int blueprints = BagRules::BlueprintsFor(piece, *call.tables.Data().sysArmorBluePrint);
    // Without the payment there are no blueprints, and nothing is counted.
    if (!Pay(call.player(), piece.type, piece.id, 1)) return;
    Grant(call.player(), GoodsType::Blueprint, 0, blueprints);
    call.player().CountDeed(&cTotalRecord::armorDecompCnt, &cDailyRecord::armorDecompCnt);
}

}  // namespace

Reply<nIdCnt> Armory::Lock(Call& call, const nIdTypeLock& request) {
    cArmor* piece = Find(call, request);
    if (!piece) return eErrorCode::ARMOR_NO_ITEM;
    piece->isLock = request.isLock;
    return nIdCnt{piece->id, 1};
}

Reply<nSupplyResult> Armory::Dismantle(Call& call, const nIdTypeLock& request) {
    const cArmor* piece = Find(call, request);
    if (!piece) return eErrorCode::ARMOR_NO_ITEM;
    // The lock is checked here because DismantlePiece doesn't look at it.
    if (piece->isLock) return eErrorCode::NOT_MATCHED_COND;
    DismantlePiece(call, *piece);
    return MakeAnswer<nSupplyResult>(call.player());
}

// Keeps the armor that is in the sets of the request, because the server's sets may be older than the
// device's.
Reply<nSupplyDissolveResult> Armory::DismantleAll(Call& call, const nSupplyDissolveRequest& request) {
    Player& player = call.player();
    for (int part = GoodsType::ArmorCap; part <= GoodsType::ArmorGlove; part++)
        // Goes through a copy, because dismantling removes pieces from the list.
        for (const cArmor& piece : std::vector(ArmorOf(player, part)))
            if (BagRules::IsDismantled(piece, request)) DismantlePiece(call, piece);
    // Made after the loop, so that the answer and the six lists below show what is left.
    auto answer = MakeAnswer<nSupplyDissolveResult>(player);
    answer.playArmorCap = ArmorOf(player, GoodsType::ArmorCap);
    answer.playArmorUniform = ArmorOf(player, GoodsType::ArmorUniform);
    answer.playArmorBoot = ArmorOf(player, GoodsType::ArmorBoot);
    answer.playArmorHelmet = ArmorOf(player, GoodsType::ArmorHelmet);
    answer.playArmorVest = ArmorOf(player, GoodsType::ArmorVest);
    answer.playArmorGlove = ArmorOf(player, GoodsType::ArmorGlove);
    return answer;
}
