/*
 * Lists the book's entries and shows the selected one as a figure with its details. Enter copies
 * the entry ids into bookIds_, which maps a row number to an entry for the rows, the selection and
 * the details, so it must run before the others look up a row. Draw repaints the total, the rows,
 * the pane and the figure from the current data.
 */
#include "growth/book/monsters_panel.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/book/book_tile.h"
#include "store/derived/texts.h"
#include "store/families/books.h"
#include "ui/goods/gauge_tile.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/total_strip.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

void MonstersPanel::Bind(Binder& bind) {
    bind.Part("sheet/monsters/total", total_);
    bind.Part("sheet/monsters/shelf", list_);
    bind.Part("stage/avatar", figure_);
    bind.Part("stage/plate/label", name_);
    entry_.Bind(bind, "sheet/monsters/detail", "RaiseMonster");
    // A locked entry can still be selected: the message tells how to unlock it, and DrawStage
    // shows its figure as a silhouette.
    list_->onSelect = [this](int n) {
        if (!IsBookUnlocked(At(n))) Toast::Open(BookTile::UnlockText(At(n)));
        screen_.Refresh();
    };
}

bool MonstersPanel::HasBadge() const {
    return CountIf(GetBooks(), [](const auto& row) { return CanLevelUpBook(row.second); }) > 0;
}

const dBook& MonstersPanel::At(int index) const {
    return *GetBookById(bookIds_.at(size_t(index)));
}

const dBook* MonstersPanel::Selected() const {
    return list_->Selected() == SelectableList::None ? nullptr : &At(list_->Selected());
}

void MonstersPanel::Enter(eMoveType) {
    bookIds_.clear();
    for (const auto& [monster, book] : GetBooks()) bookIds_.push_back(book.id);
    list_->Show<GaugeTile>(int(bookIds_.size()), [this](GaugeTile& tile, int n) {
        const dBook& book = At(n);
        BookTile::Draw(tile, book);
        tile.gauge->object->SetActive(book.lv > 0);
        BookTile::ShowKills(*tile.gauge, book, CanLevelUpBook(book) ? "" : TextInt(book.cnt));
    });
    const auto ready =
        std::ranges::find_if(bookIds_, [](int id) { return CanLevelUpBook(*GetBookById(id)); });
    // An entry that can be raised wins over the previous selection: if the third is the first one
    // ready, the difference is 2. With none ready, the selection stays, and max turns a negative
    // value into row 0.
    list_->Select(ready != bookIds_.end() ? int(ready - bookIds_.begin()) : std::max(0, list_->Selected()));
}

void MonstersPanel::Draw() {
    DrawTotal();
    list_->Redraw();
    entry_.Draw(Selected());
    if (Selected()) DrawStage(*Selected());
}

void MonstersPanel::DrawTotal() {
    const LevelTier tier = GetBookTier();
    const std::string bonus = Text::Format(
        GetText("book_addefc"), TextEffectValue(eEffectType::AtkBuff, tier.value), TextInt(tier.secondValue));
    total_->Show(TextTierProgress(tier), tier.tier > 0
                                             ? TextLevel(tier.tier) + "  " + bonus
                                             : Text::Format(GetText("book_first_bonus"), tier.levelsForNext));
}

void MonstersPanel::DrawStage(const dBook& book) {
    name_->SetText(BookEntryPane::NameOf(book));
    figure_->color = IsBookUnlocked(book) ? TextColors::Plain : TextColors::Silhouette;
    // Without this check, a redraw would start the entrance gesture again for the same monster.
    // The color must be set before the return, or a monster unlocked while on show would stay a
    // silhouette.
    if (shownMonster_ == book.monId) return;
    shownMonster_ = book.monId;
    figure_->ShowFigure(Figures::Monster(book.monId));
    figure_->Play(Avatar::Gesture::Enter);
}
