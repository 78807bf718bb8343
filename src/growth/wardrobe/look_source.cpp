/*
 * Finds out where the player can get a given outfit or weapon skin. LookSource::Of asks the shop
 * and the daily gifts in turn, and each search returns one place or nothing. A result carries the
 * jump that leads to the screen, a localized name and, for gifts, the day. IsOpen then tells
 * whether a screen exists for that jump.
 */
#include "growth/wardrobe/look_source.h"

#include <algorithm>
#include <optional>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/base/text.h"
#include "store/families/events.h"
#include "store/families/shop.h"
#include "ui/screens/screens.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// Type and id must both match, as ids alone don't tell the type; the amount is ignored.
bool Gives(const std::vector<nReward>& rewards, int type, int id) {
    return std::ranges::any_of(
        rewards, [=](const nReward& reward) { return reward.rewardType == type && reward.rewardId == id; });
}

// Finds the offer that contains the fewest other rewards. The jumps to the shop have the same order as its
// sections.
std::optional<LookSource> InShop(int type, int id) {
    const dShop* best = nullptr;
    for (const auto& [key, offer] : shop.offers)
        if (offer.shopType >= eShopType::Event && offer.shopType <= eShopType::Arcade &&
            Gives(offer.rewards, type, id) && (!best || offer.rewards.size() < best->rewards.size()))
            best = &offer;
    if (!best) return {};
    // A section with the value 2 leads to the jump two after ShopEventPack, so both enums must
    // change together.
    const int jump = int(eMoveType::ShopEventPack) + int(best->shopType);
    return LookSource{static_cast<eMoveType>(jump), GetText("shop_title"), {}};
}

// Gifts for ten days and for the first week have screens of their own.
eMoveType WayTo(const dAttend& board) {
    switch (board.attendType) {
        case GiftBoards::TenDays: return eMoveType::Attend10;
        case GiftBoards::FirstWeek: return eMoveType::Attend7;
        default: return eMoveType::Attend;
    }
}

// Returns the first match in board order. The board must still run and the gift must lie ahead: on
// day 3, a gift for day 5 counts, but one for day 3 doesn't.
std::optional<LookSource> AmongDailyGifts(int type, int id) {
    for (const dAttend& board : events.attendBoards) {
        const eMoveType jump = WayTo(board);
        // The special boards take their name from the number of the jump: a jump of 12 would read
        // the text "event12".
        const std::string name =
            jump == eMoveType::Attend ? "attend_title" : "event" + std::to_string(int(jump));
        for (const AttendReward& gift : board.rewards)
            if (TimeUtils::Now() < board.endAt && GetAttend(board.attendType).day < gift.day &&
                Gives(gift.rewards, type, id))
                return LookSource{jump, GetText(name), Text::Format(GetText("attend_day"), gift.day)};
    }
    return {};
}

}  // namespace

bool LookSource::IsOpen() const {
    return Screens::Target(jump) != nullptr;
}

// The list holds at most two places, the shop before the gifts, and is empty if neither has the
// item.
std::vector<LookSource> LookSource::Of(int type, int id) {
    std::vector<LookSource> sources;
    for (const auto& source : {InShop(type, id), AmongDailyGifts(type, id)})
        if (source) sources.push_back(*source);
    return sources;
}
