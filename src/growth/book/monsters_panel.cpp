#include "growth/book/monsters_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/move_type.h"
#include "data/store/books.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "growth/book/book_tile.h"
#include "ui/goods/gauge_tile.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/plan/total_strip.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(MonstersPanel)

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

constexpr const char* Unknown = "???";
constexpr int LastStageTable = 3;  // monsters with later tables of kills live outside the stages
constexpr int StagesASpot = 5;

constexpr struct {
    eMoveType place;
    const char* key;
} Homes[] = {{eMoveType::Awaken, "awaken_dungeon_title"},
             {eMoveType::Robot, "robot_lab"},
             {eMoveType::DgGold, "gold_dungeon_title"},
             {eMoveType::DgStone, "enhance_stone_dungeon_title"},
             {eMoveType::DgAwaken, "awaken_stone_dungeon_title"},
             {eMoveType::DgPet, "pet_dungeon_title"},
             {eMoveType::DgRelic, "makeup_dungeon_title"},
             {eMoveType::Pvp, "pvp_title"},
             {eMoveType::Arcade, "arcade_title"},
             {eMoveType::Guild, "guild_dg"}};

void ShowKills(Gauge& gauge, const dBook& book, std::string text) {
    if (IsBookComplete(book)) return gauge.SetMax();
    const int needed = std::max(1, GetBookKillsNeeded(book.cntId, book.lv));
    gauge.Set(static_cast<float>(book.cnt) / static_cast<float>(needed), std::move(text), CanRaiseBook(book));
}

// The second level tells the first note.
void AddNotes(Lines& lines, const dBook& book) {
    lines.Heading("book_moninfo");
    for (int note = 0; note < Const->bookInfoCnt; ++note)
        if (book.lv > note + 1)
            lines.Text(GetText(CombineAll("bookdesc", book.id, "_", note)));
        else
            lines.Text(Unknown, Ink::Faint);
}

void AddStages(Lines& lines, std::vector<int> spots) {
    spots.erase(std::unique(spots.begin(), spots.end()), spots.end());
    for (const int stage : spots)
        if (const int first = stage % 100; IsStageCleared(stage))
            lines.Text(Text::Format(GetText("book_spotstage"), stage / 100, first, first + StagesASpot - 1));
        else
            lines.Text(Unknown, Ink::Faint);
}

void AddSpots(Lines& lines, const dBook& book) {
    lines.Heading("book_spot");
    if (book.cntId <= LastStageTable) return AddStages(lines, book.spotStages);
    for (const auto& home : Homes)
        if (std::ranges::count(book.spotStages, static_cast<int>(home.place)) > 0)
            lines.Text(GetText(home.key));
}

}  // namespace

void MonstersPanel::Bind(Binder& bind) {
    bind.Part("total", total_);
    bind.Part("shelf", shelf_);
    bind.Part("detail", detail_);
    bind.Part("detail/buttons/raise", raise_);
    shelf_->onSelect = [this](int n) {
        if (!IsBookOpen(At(n))) Toast::Open(BookTile::OpeningText(At(n)));
        onChoose();
    };
}

const dBook& MonstersPanel::At(int n) const {
    return *GetBookById(books_.at(static_cast<size_t>(n)));
}

const dBook* MonstersPanel::Chosen() const {
    return shelf_->Selected() == Shelf::None ? nullptr : &At(shelf_->Selected());
}

std::string MonstersPanel::NameOf(const dBook& book) {
    return IsBookOpen(book) ? GetText("book" + std::to_string(book.id)) : Unknown;
}

void MonstersPanel::Enter() {
    const int before = std::max(0, shelf_->Selected());
    books_.clear();
    for (const auto& [monster, book] : GetBooks()) books_.push_back(book.id);
    shelf_->Show<GaugeTile>(static_cast<int>(books_.size()), [this](GaugeTile& tile, int n) {
        const dBook& book = At(n);
        BookTile::Draw(tile, book);
        tile.gauge->object->SetActive(book.lv > 0);
        ShowKills(*tile.gauge, book, CanRaiseBook(book) ? "" : TextBigNumber(book.cnt));
    });
    const auto ready = std::ranges::find_if(books_, [](int id) { return CanRaiseBook(*GetBookById(id)); });
    shelf_->Select(ready == books_.end() ? before : static_cast<int>(ready - books_.begin()));
}

void MonstersPanel::Choose(int book) {
    shelf_->Select(static_cast<int>(std::ranges::find(books_, book) - books_.begin()));
}

void MonstersPanel::Sparkle() const {
    Bursts::Play(Bursts::Large, *detail_->picture->object);
}

void MonstersPanel::Draw() {
    DrawTotal();
    shelf_->Redraw();
    detail_->object->SetActive(Chosen() != nullptr);
    if (Chosen()) DrawDetail(*Chosen());
}

void MonstersPanel::DrawTotal() {
    const LevelTier step = GetBookStep();
    const std::string bonus = Text::Format(
        GetText("book_addefc"), TextEffectValue(eEffectType::AtkBuff, step.value), TextInt(step.secondValue));
    total_->Show(TextCountPerBlank(step.levels, step.nextAt),
                 step.tier > 0 ? TextLevel(step.tier) + "  " + bonus
                               : Text::Format(GetText("book_first_bonus"), step.nextAt));
}

void MonstersPanel::DrawDetail(const dBook& book) {
    const bool open = IsBookOpen(book);
    const std::string level = GetText("book_lv") + " " + TextCountPerBlank(book.lv, Const->bookMaxLv);
    Lines& lines = detail_->Show(NameOf(book), open ? level : "");
    BookTile::DrawPicture(*detail_->picture, book);
    DrawProgress(book);
    if (!open) {
        lines.Heading("book_spot").Text(BookTile::OpeningText(book));
        return;
    }
    if (book.lv == 0)
        lines.Text(GetText("book_register_hint"), Ink::Note);
    else
        AddNotes(lines, book);
    AddSpots(lines, book);
}

void MonstersPanel::DrawProgress(const dBook& book) {
    const int needed = GetBookKillsNeeded(book.cntId, book.lv);
    detail_->gauge->object->SetActive(book.lv > 0);
    ShowKills(*detail_->gauge, book, TextCountPerBlank(TextInt(book.cnt), TextInt(needed)));

    raise_->object->SetActive(!IsBookComplete(book));
    raise_->SetVerb(book.lv == 0 ? "book_register" : "book_lvup");
    raise_->Offer();
    if (!IsBookOpen(book))
        raise_->Refuse(BookTile::OpeningText(book));
    else if (book.cnt < needed)
        raise_->Refuse(Text::Format(GetText("book_kills_missing"), TextInt(needed - book.cnt)));
}
