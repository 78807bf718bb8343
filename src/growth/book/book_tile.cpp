/*
 * Turns a book entry into what the player sees: its picture, marks, level, kill gauge and unlock
 * condition. The functions keep no state of their own, and Draw builds on DrawPicture.
 */
#include "growth/book/book_tile.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "store/families/books.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/gauge.h"

using namespace DataHandler;

void BookTile::DrawPicture(GoodsItem& tile, const dBook& book) {
    constexpr int woodenFrame = 11, goldenFrame = 12;
    tile.SetPicture(IsBookComplete(book) ? goldenFrame : woodenFrame, Assets::GetBookIcon(book.id));
    tile.SetMarks({.owned = IsBookUnlocked(book)});
}

void BookTile::Draw(GoodsItem& tile, const dBook& book) {
    const bool unlocked = IsBookUnlocked(book);
    DrawPicture(tile, book);
    tile.SetLevel(book.lv);
    tile.SetMarks({.owned = unlocked, .badge = CanLevelUpBook(book), .locked = !unlocked});
}

void BookTile::ShowKills(Gauge& gauge, const dBook& book, std::string text) {
    // This test comes first, since a complete entry has no next level to measure the kills
    // against.
    if (IsBookComplete(book)) return gauge.SetMax();
    // A book at level 0 needs no kills.
    const int needed = std::max(1, GetBookKillsNeeded(book.cntId, book.lv));
    gauge.Set(float(book.cnt) / float(needed), std::move(text), CanLevelUpBook(book));
}

std::string BookTile::UnlockText(const dBook& book) {
    using LocalizationText::GetText;
    // An openStage of 310 gives 310 / 100 = 3 and 310 % 100 = 10, so the two parts of the text are
    // 3 and 10.
    const std::string stage =
        Text::Format(GetText("stage_areatext"), book.openStage / 100, book.openStage % 100);
    return Text::Format(GetText("book_opencond"), stage);
}
