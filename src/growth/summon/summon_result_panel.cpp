/*
 * Lays out the cards of a summon as a centered grid and turns them on over several frames.
 * StartReveal ends a running reveal, hides the old cards and starts Reveal, which holds revealing_
 * until the last card is placed and then calls onRevealed. Card objects are kept in cards_ and
 * used again for later results.
 */
#include "growth/summon/summon_result_panel.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/base/big_int.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/revealed_goods_item.h"

REGISTER_COMPONENT(SummonResultPanel)

namespace {

// How cards are arranged: the fewer there are, the larger they are.
struct CardLayout {
    // The layout is used for results of up to this many cards.
    size_t maxCards;
    int columns;
    float cardSize;
    Vec2 spacing;  // Between the centers of neighboring cards.
};
// Sorted by maxCards, because Reveal takes the first entry that is large enough. The last entry
// must hold SummonedItem::MaxCards, or the search could find nothing and its result would still be
// dereferenced.
constexpr CardLayout CardLayouts[] = {{1, 1, 200, {}},
                                      {10, 5, 148, {188, 196}},
                                      {30, 10, 112, {130, 148}},
                                      {48, 12, 100, {116, 122}},
                                      {SummonedItem::MaxCards, 16, 84, {90, 96}}};

// Smaller cards are laid out at this size and scaled down, which also shrinks the marks at their corners.
constexpr float MinLayoutSize = 112;

}  // namespace

void SummonResultPanel::Bind(Binder& bind) {
    bind.Part("cards", table_);
}

void SummonResultPanel::StartReveal(Result result) {
    reveal_.Stop();
    object->SetActive(true);
    // The new result may have fewer cards than the last one, and Reveal turns on only those it
    // needs.
    for (RevealedGoodsItem* card : cards_) card->object->SetActive(false);
    reveal_ = Reveal(std::move(result));
}

Routine SummonResultPanel::Reveal(Result result) {
    Hold revealing = revealing_.Acquire();
    Sounds::PlayInterface(SoundName::None, SoundName::None,
                          result.drawCount == 1 ? SoundName::OneSummon : SoundName::MultiSummon);
    const int count = int(result.items.size());
    const CardLayout& layout = *std::ranges::find_if(
        CardLayouts, [&](const CardLayout& candidate) { return result.items.size() <= candidate.maxCards; });
    // Twelve cards use the layout for 30, with 10 columns and 2 rows. Three cards get 3 columns,
    // not 5. The lower limit of 1 avoids a division by zero for an empty result.
    const int columns = std::clamp(count, 1, layout.columns), rows = (count + columns - 1) / columns;
    // A card size of 84 is laid out at 112 and scaled by 0.75, while a size of 148 keeps a scale
    // of 1.
    const float layoutSize = std::max(layout.cardSize, MinLayoutSize);
    for (int index = 0; index < count; index++) {
        if (index == std::ssize(cards_)) {
            Object* card = ScreenFile::MakeFromTemplate("SummonCard", table_);
            card->Rename("card" + std::to_string(index));
            cards_.push_back(card->Get<RevealedGoodsItem>());
        }
        const int column = index % columns, row = index / columns;
        // A last row that isn't full is centered by its own number of cards. With 2 cards in it
        // and a spacing of 130, they stand at x = -65 and x = 65.
        const int inRow = std::min(columns, count - row * columns);
        const SummonedItem& item = result.items[index];
        RevealedGoodsItem& card = *cards_[index];
        card.object->SetActive(true);
        card.object->SetSize({layoutSize, layoutSize});
        card.object->SetScale(layout.cardSize / layoutSize);
        card.object->SetAnchoredPosition({float(2 * column + 1 - inRow) * layout.spacing.x / 2,
                                          float(rows - 1 - 2 * row) * layout.spacing.y / 2});
        card.ScaleEffects(result.drawCount);
        card.SetGoods(item.type, item.id, item.amount);
        card.SetNew(item.isNew);
        // A fast reveal waits only after a full row, otherwise there is a wait after each card.
        if (!result.fast || column + 1 == columns) co_await NextFrame();
    }
    // Released before the callback, because the callback may ask IsRevealing and must get false.
    revealing.Release();
    onRevealed();
}
