/*
 * Lists the monster sets that match the chosen filter and raises their levels. The filter decides
 * which set a row index stands for, so At, ShowFilteredSets and ScrollToFirstLevelUp all read it
 * from `filters_`. A tap on a member stores its set and monster and refreshes the screen; Draw
 * then shows the details of that monster in place of the total bonuses. A level-up is written to
 * the store from the server's answer before the list scrolls and the screen refreshes.
 */
#include "growth/book/book_sets_panel.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "growth/book/book_tile.h"
#include "growth/kit/stat_line.h"
#include "growth/kit/tile_grid.h"
#include "session/net/request.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/books.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/kit/widgets/value_preview.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/tabs.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using namespace FormatString;

namespace {

using enum eEffectType;

constexpr int AllSetsFilter = 0;
constexpr eEffectType BonusEffects[] = {Pierce, DmgDec, SkillDamage, NormalAtk, CrtRate, CrtDam};
// These sizes must match the template "BookSetRow".
constexpr int MembersPerLine = 6;
// Used by `getLength`: a set whose members fill 2 lines gets a row of 28 + 88 * 2 = 204.
constexpr float RowPadding = 28, MemberLineHeight = 88;

bool CanLevelUpSet(int set) {
    return CanLevelUpBookSet(*GetBookSet(set));
}

bool CanLevelUpAnySet(int filter) {
    return std::ranges::any_of(GetBookSetIds(filter), CanLevelUpSet);
}

}  // namespace

void BookSetsPanel::Bind(Binder& bind) {
    bind.Part("sheet/sets/filters", filters_);
    bind.Part("sheet/sets/list", list_);
    bind.Part("stage/bonuses", bonuses_);
    bind.Part("stage/bonuses/lines", totals_);
    memberPane_.Bind(bind, "stage/member", "RaiseMember");
    BindTap(bind, "CloseMember", [this] { selectedBookId_ = 0; });
    filters_->onSelect = [this](int) {
        ShowFilteredSets();
        screen_.Refresh();
    };
    list_->getLength = [this](int n) {
        const int lines = TileGrid::LineCount(int(At(n).set.size()), MembersPerLine);
        return RowPadding + MemberLineHeight * float(lines);
    };
}

// An index counts within the chosen filter, so the same index can mean another set once the filter
// changes.
const dBookSet& BookSetsPanel::At(int index) const {
    return *GetBookSetByIndex(filters_->Selected(), index);
}

// The chosen filter plays no part here, so a set that is ready but not listed still causes a
// badge.
bool BookSetsPanel::HasBadge() const {
    return CanLevelUpAnySet(AllSetsFilter);
}

void BookSetsPanel::Enter(eMoveType) {
    selectedBookId_ = 0;
    ShowFilteredSets();
}

void BookSetsPanel::Leave() {
    memberPane_.Draw(nullptr);
}

void BookSetsPanel::ShowFilteredSets() {
    list_->Show(int(GetBookSetIds(filters_->Selected()).size()),
                [this](Object& row, int n) { DrawRow(row, At(n)); });
    ScrollToFirstLevelUp();
}

void BookSetsPanel::ScrollToFirstLevelUp() {
    const std::vector<int>& sets = GetBookSetIds(filters_->Selected());
    // If no set is ready, the list stays where it is.
    if (const auto ready = std::ranges::find_if(sets, CanLevelUpSet); ready != sets.end())
        list_->JumpTo(int(ready - sets.begin()));
}

// A second tap on the same monster shows the bonuses again.
void BookSetsPanel::TapMember(int setId, int bookId) {
    const dBook* book = GetBookById(bookId);
    if (!book || IsBusy()) return;
    if (!IsBookUnlocked(*book)) return Toast::Open(BookTile::UnlockText(*book));
    // Both ids are compared, so tapping the same monster in another set moves the selection there
    // instead of closing the details.
    const bool sameAgain = setId == selectedSetId_ && bookId == selectedBookId_;
    selectedSetId_ = setId;
    selectedBookId_ = sameAgain ? 0 : bookId;
    screen_.Refresh();
}

void BookSetsPanel::Draw() {
    for (int filter = 0; filter < filters_->Count(); ++filter)
        filters_->At(filter).SetBadge(CanLevelUpAnySet(filter));
    list_->Redraw();
    memberPane_.Draw(GetBookById(selectedBookId_));
    // Id 0 means that no monster is selected, and then the bonuses take the place of the details.
    bonuses_->SetActive(selectedBookId_ == 0);
    DrawBonuses();
}

void BookSetsPanel::DrawBonuses() {
    // Without this, each draw would add the same lines once more.
    totals_->Clear();
    for (const eEffectType effect : BonusEffects) {
        const int64_t sum = StatTotals::Instance.Value(StatSource::BookSet, effect);
        StatLine{"efc" + std::to_string(int(effect)), "+" + TextEffectValue(effect, sum)}.AddTo(*totals_);
    }
}

void BookSetsPanel::DrawRow(Object& row, const dBookSet& set) {
    // The bonus grows evenly from 0: with an increase of 50, level 3 gives 150 and previews 200.
    // At `bookMaxLv` the preview is empty.
    const auto valueAt = [&set](int64_t level) {
        return TextEffectValue(set.abilityType, level * set.abilityValueInc);
    };
    PartOf<Label>(row, "nameText").SetKey("bookset" + std::to_string(set.id));
    PartOf<Label>(row, "levelText").SetText(TextLevel(set.lv));
    PartOf<Label>(row, "effectText").SetText(TextEffectTitle(set.abilityType) + LimitNote(set.abilityType));
    PartOf<ValuePreview>(row, "values")
        .Set(valueAt(set.lv), set.lv < Const->bookMaxLv ? valueAt(set.lv + 1) : "");

    auto& members = PartOf<TileGrid>(row, "members");
    // The handlers of a row are set again at each draw, so a reused row acts on the set it now
    // shows. This one keeps its own copies of the ids.
    members.onTap = [this, id = set.id, ids = set.set](int n) { TapMember(id, ids.at(size_t(n))); };
    members.Show(int(set.set.size()), [this, &set](GoodsItem& tile, int n) {
        const int id = set.set[n];
        if (const dBook* book = GetBookById(id))
            BookTile::Draw(tile, *book);
        else
            tile.SetEmpty();
        PartOf(*tile.object, "select").SetActive(set.id == selectedSetId_ && id == selectedBookId_);
    });
    DrawLevelUpButton(row, set);
}

void BookSetsPanel::DrawLevelUpButton(Object& row, const dBookSet& set) {
    const bool complete = set.lv >= Const->bookMaxLv;
    PartOf(row, "maxText").SetActive(complete);
    auto& button = PartOf<CostButton>(row, "raise");
    button.object->SetActive(!complete);
    button.button->onClick = [this, id = set.id] { LevelUpSet(id); };
    button.SetPrice();
    // A set at level 2 that can't rise yet names level 3 in its reason.
    if (!CanLevelUpBookSet(set))
        button.SetLockReason(Text::Format(LocalizationText::GetText("book_set_missing"), set.lv + 1));
}

Routine BookSetsPanel::LevelUpSet(int setId) {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UpgradeBookSet, nIdCnt{setId});
    if (!answer) co_return;
    UpdateBookSetLevel(answer->sid, answer->lv);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    // This must follow the update, so that the raised set is judged by its new level.
    ScrollToFirstLevelUp();
    screen_.Refresh();
}
