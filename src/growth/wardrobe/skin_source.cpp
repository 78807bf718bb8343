#include "growth/wardrobe/skin_source.h"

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

bool ContainsReward(const std::vector<nReward>& rewards, int type, int id) {
    return std::ranges::any_of(
        rewards, [=](const nReward& reward) { return reward.rewardType == type && reward.rewardId == id; });
}

// Finds the offer that contains the skin and the fewest other rewards. The jumps to the shop have the same
// order as its sections.
std::optional<SkinSource> FindInShop(int type, int id) {
    const dShop* best = nullptr;
    for (const auto& [key, offer] : shop.offers)
        if (offer.shopType >= eShopType::Event && offer.shopType <= eShopType::Arcade &&
            ContainsReward(offer.rewards, type, id) && (!best || offer.rewards.size() < best->rewards.size()))
            best = &offer;
    if (!best) return {};
    const int jump = int(eMoveType::ShopEventPack) + int(best->shopType);
    return SkinSource{static_cast<eMoveType>(jump), GetText("shop_title"), {}};
}

// The gifts for ten days and for the first week are pages of the events screen. Each has a jump of its own.
eMoveType JumpTo(const dAttend& board) {
    switch (board.attendType) {
        case GiftBoards::TenDays: return eMoveType::Attend10;
        case GiftBoards::FirstWeek: return eMoveType::Attend7;
        default: return eMoveType::Attend;
    }
}

std::optional<SkinSource> FindInDailyGifts(int type, int id) {
    for (const dAttend& board : events.giftBoards) {
        const eMoveType jump = JumpTo(board);
        const std::string nameKey =
            jump == eMoveType::Attend ? "attend_title" : "event" + std::to_string(int(jump));
        for (const AttendReward& gift : board.rewards)
            if (TimeUtils::Now() < board.endAt && GetGiftBoardState(board.attendType).day < gift.day &&
                ContainsReward(gift.rewards, type, id))
                return SkinSource{jump, GetText(nameKey), Text::Format(GetText("attend_day"), gift.day)};
    }
    return {};
}

}  // namespace

bool SkinSource::IsAvailable() const {
    return Screens::FindByJump(jump) != nullptr;
}

std::vector<SkinSource> SkinSource::Of(int type, int id) {
    std::vector<SkinSource> sources;
    for (const auto& source : {FindInShop(type, id), FindInDailyGifts(type, id)})
        if (source) sources.push_back(*source);
    return sources;
}
