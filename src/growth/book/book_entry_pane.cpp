/*
 * Draws one entry of the monster book and sends the request that raises its level. Draw remembers
 * the id of the entry shown, and LevelUpBook looks the entry up again when the button is tapped,
 * so no pointer to a record is kept. The lines depend on the entry: a locked one lists only its
 * unlock condition, one at level 0 a hint and habitats, a higher one notes and habitats. After an
 * answer, the store is updated before the screen is refreshed.
 */
#include "growth/book/book_entry_pane.h"

#include <algorithm>

#include "assets/sounds.h"
#include "battle/spawn/stage_waves.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/records/move_type.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "growth/book/book_tile.h"
#include "session/net/request.h"
#include "store/families/books.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

constexpr const char* UnknownText = "???";
// The highest `cntId` of monsters that live in stages. All others live in dungeons or elsewhere.
constexpr int HighestCntIdInStages = 3;

constexpr struct {
    eMoveType jump;
    const char* key;
} OtherHabitats[] = {{eMoveType::Awaken, "awaken_dungeon_title"},
                     {eMoveType::Robot, "robot_lab"},
                     {eMoveType::DgGold, "gold_dungeon_title"},
                     {eMoveType::DgStone, "enhance_stone_dungeon_title"},
                     {eMoveType::DgAwaken, "awaken_stone_dungeon_title"},
                     {eMoveType::DgPet, "pet_dungeon_title"},
                     {eMoveType::DgRelic, "makeup_dungeon_title"},
                     {eMoveType::Pvp, "pvp_title"},
                     {eMoveType::Arcade, "arcade_title"},
                     {eMoveType::Guild, "guild_dg"}};

// Shows one more note for each level from 2 on.
void AddNotes(InfoLines& lines, const dBook& book) {
    lines.AddHeading("book_moninfo");
    // At level 1 no note is readable. At level 3, notes 0 and 1 are, and the rest up to
    // `bookInfoCnt` appear as question marks.
    for (int note = 0; note < Const->bookInfoCnt; ++note)
        if (book.lv > note + 1)
            lines.AddText(GetText(CombineAll("bookdesc", book.id, "_", note)));
        else
            lines.AddText(UnknownText, TextColors::Faint);
}

// "Stages 1-21 to 1-50", or "Stage 1-21".
std::string TextStages(int first, int last) {
    if (first == last) return Text::Format(GetText("stage_areatext"), first / 100, first % 100);
    // Stage 121 is split into 121 / 100 = 1 and 121 % 100 = 21. The hundreds of `last` aren't
    // shown, so a range must stay within the same hundred, such as 121 to 150.
    return Text::Format(GetText("book_spotstage"), first / 100, first % 100, last % 100);
}

void AddStageHabitats(InfoLines& lines, const dBook& book) {
    std::vector<int> firstStages = book.spotStages;
    // `unique` drops only neighbouring duplicates, so equal stages must stand together: 121, 121,
    // 201 becomes 121, 201. This works on a copy because the entry is constant.
    firstStages.erase(std::unique(firstStages.begin(), firstStages.end()), firstStages.end());
    for (const int stage : firstStages)
        if (IsStageCleared(stage))
            lines.AddText(TextStages(stage, StageWaves::LastStageWith(book.monId, stage)));
        else
            lines.AddText(UnknownText, TextColors::Faint);
}

void AddHabitats(InfoLines& lines, const dBook& book) {
    lines.AddHeading("book_spot");
    if (book.cntId <= HighestCntIdInStages) return AddStageHabitats(lines, book);
    // For these monsters `spotStages` holds eMoveType values instead of stage numbers. The names
    // appear in the order of the table, and a value missing from it adds no line.
    for (const auto& habitat : OtherHabitats)
        if (std::ranges::count(book.spotStages, int(habitat.jump)) > 0) lines.AddText(GetText(habitat.key));
}

}  // namespace

std::string BookEntryPane::NameOf(const dBook& book) {
    return IsBookUnlocked(book) ? GetText("book" + std::to_string(book.id)) : UnknownText;
}

void BookEntryPane::Bind(Binder& bind, const std::string& path, std::string_view levelUpHandler) {
    bind.Part(path, detail_);
    bind.Part(path + "/buttons/raise", levelUpButton_);
    bind.On(levelUpHandler, [this](const HandlerValue&) { LevelUpBook(); });
}

void BookEntryPane::Draw(const dBook* book) {
    detail_->object->SetActive(book != nullptr);
    if (!book) return;
    bookId_ = book->id;
    const bool unlocked = IsBookUnlocked(*book);
    const std::string level = GetText("book_lv") + " " + TextCountPerBlank(book->lv, Const->bookMaxLv);
    InfoLines& lines = detail_->Show(NameOf(*book), unlocked ? level : "");
    BookTile::DrawPicture(*detail_->picture, *book);
    // This runs before the return for locked entries, because it also sets the lock on their
    // button.
    DrawProgress(*book);
    if (!unlocked) {
        lines.AddHeading("book_spot").AddText(BookTile::UnlockText(*book));
        return;
    }
    if (book->lv == 0)
        lines.AddText(GetText("book_register_hint"), TextColors::Note);
    else
        AddNotes(lines, *book);
    AddHabitats(lines, *book);
}

void BookEntryPane::DrawProgress(const dBook& book) {
    // The kills needed depend on the present level. With 30 of 50, the button is locked and its
    // reason names the missing 20.
    const int needed = GetBookKillsNeeded(book.cntId, book.lv);
    detail_->gauge->object->SetActive(book.lv > 0);
    BookTile::ShowKills(*detail_->gauge, book, TextCountPerBlank(TextInt(book.cnt), TextInt(needed)));

    levelUpButton_->object->SetActive(!IsBookComplete(book));
    levelUpButton_->SetVerb(book.lv == 0 ? "book_register" : "book_lvup");
    levelUpButton_->SetPrice();
    if (!IsBookUnlocked(book))
        levelUpButton_->SetLockReason(BookTile::UnlockText(book));
    else if (book.cnt < needed)
        levelUpButton_->SetLockReason(
            Text::Format(GetText("book_kills_missing"), TextInt(needed - book.cnt)));
}

Routine BookEntryPane::LevelUpBook() {
    const dBook* book = GetBookById(bookId_);
    if (screen_.IsBusy() || !book) co_return;
    // The count is taken before the wait, so the server gets the kills known at the tap.
    const nIdCnt kills{book->id, book->cnt};
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UpgradeBook, kills);
    if (!answer) co_return;
    // The id comes from the answer, since Draw may have set `bookId_` to another entry during the
    // wait.
    UpdateBookLevelById(answer->sid, answer->lv);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    Bursts::Play(Bursts::Large, *detail_->picture->object);
    screen_.PlayHop();
    screen_.Refresh();
}
