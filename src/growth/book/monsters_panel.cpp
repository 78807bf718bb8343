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
#include "ui/kit/ink.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/total_strip.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

void MonstersPanel::Bind(Binder& bind) {
    bind.Part("sheet/monsters/total", total_);
    bind.Part("sheet/monsters/shelf", shelf_);
    bind.Part("stage/avatar", figure_);
    bind.Part("stage/plate/label", name_);
    entry_.Bind(bind, "sheet/monsters/detail", "RaiseMonster");
    shelf_->onSelect = [this](int n) {
        if (!IsBookOpen(At(n))) Toast::Open(BookTile::OpeningText(At(n)));
        screen_.Refresh();
    };
}

bool MonstersPanel::Badge() const {
    return CountIf(GetBooks(), [](const auto& row) { return CanRaiseBook(row.second); }) > 0;
}

const dBook& MonstersPanel::At(int index) const {
    return *GetBookById(books_.at(size_t(index)));
}

const dBook* MonstersPanel::Chosen() const {
    return shelf_->Selected() == Shelf::None ? nullptr : &At(shelf_->Selected());
}

void MonstersPanel::Enter(eMoveType) {
    const int before = std::max(0, shelf_->Selected());
    books_.clear();
    for (const auto& [monster, book] : GetBooks()) books_.push_back(book.id);
    shelf_->Show<GaugeTile>(int(books_.size()), [this](GaugeTile& tile, int n) {
        const dBook& book = At(n);
        BookTile::Draw(tile, book);
        tile.gauge->object->SetActive(book.lv > 0);
        BookTile::ShowKills(*tile.gauge, book, CanRaiseBook(book) ? "" : TextInt(book.cnt));
    });
    const auto ready = std::ranges::find_if(books_, [](int id) { return CanRaiseBook(*GetBookById(id)); });
    shelf_->Select(ready == books_.end() ? before : int(ready - books_.begin()));
}

void MonstersPanel::Draw() {
    DrawTotal();
    shelf_->Redraw();
    entry_.Draw(Chosen());
    if (Chosen()) DrawStage(*Chosen());
}

void MonstersPanel::DrawTotal() {
    const LevelTier tier = GetBookStep();
    const std::string bonus = Text::Format(
        GetText("book_addefc"), TextEffectValue(eEffectType::AtkBuff, tier.value), TextInt(tier.secondValue));
    total_->Show(TextTierProgress(tier), tier.tier > 0
                                             ? TextLevel(tier.tier) + "  " + bonus
                                             : Text::Format(GetText("book_first_bonus"), tier.nextAt));
}

void MonstersPanel::DrawStage(const dBook& book) {
    name_->SetText(EntryPane::NameOf(book));
    figure_->color = IsBookOpen(book) ? Ink::Plain : Ink::Shadow;
    if (onStage_ == book.monId) return;
    onStage_ = book.monId;
    figure_->ShowFigure(Figures::Monster(book.monId));
    figure_->Play(Avatar::Gesture::Enter);
}
