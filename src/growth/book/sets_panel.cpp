/*
 * Shows the sets of the chosen filter, raises them, and switches the stage between one member's
 * details and the sum of the bonuses. A row number means something only together with the filter:
 * List, At and ShowFirstReady all read the chosen one, so a new filter needs List before the next
 * redraw. The fields chosenSet_ and chosenBook_ decide which tile is marked and which of the two
 * views Draw shows.
 */
#include "growth/book/sets_panel.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "growth/book/book_tile.h"
#include "growth/kit/stats.h"
#include "growth/kit/tile_grid.h"
#include "session/net/request.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/books.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/now_next.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/tabs.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using namespace FormatString;

namespace {

using enum eEffectType;

constexpr eEffectType Effects[] = {Pierce, DmgDec, SkillDamage, NormalAtk, CrtRate, CrtDam};
constexpr int MembersALine = 6;  // Must match the template "BookSetRow".
constexpr float RowFrame = 28, MemberLine = 88;

bool Ready(int set) {
    return CanRaiseBookSet(*GetBookSet(set));
}

bool AnyReady(int filter) {
    return std::ranges::any_of(GetBookSetIndexes(filter), Ready);
}

}  // namespace

void SetsPanel::Bind(Binder& bind) {
    bind.Part("sheet/sets/filters", filters_);
    bind.Part("sheet/sets/list", list_);
    bind.Part("stage/bonuses", bonuses_);
    bind.Part("stage/bonuses/lines", totals_);
    member_.Bind(bind, "stage/member", "RaiseMember");
    OnTap(bind, "CloseMember", [this] { chosenBook_ = 0; });
    filters_->onChoose = [this](int) {
        List();
        screen_.Refresh();
    };
    // Rows differ in height with the number of their members. A set that fills two lines takes 28
    // + 88 * 2 = 204.
    list_->lengthOf = [this](int n) {
        const int lines = TileGrid::LineCount(int(At(n).set.size()), MembersALine);
        return RowFrame + MemberLine * float(lines);
    };
}

const dBookSet& SetsPanel::At(int index) const {
    return *GetBookSetByIndex(filters_->Chosen(), index);
}

bool SetsPanel::Badge() const {
    return AnyReady(0);
}

void SetsPanel::Enter(eMoveType) {
    chosenBook_ = 0;
    List();
}

void SetsPanel::Leave() {
    member_.Draw(nullptr);
}

void SetsPanel::List() {
    list_->Show(int(GetBookSetIndexes(filters_->Chosen()).size()),
                [this](Object& row, int n) { DrawRow(row, At(n)); });
    ShowFirstReady();
}

void SetsPanel::ShowFirstReady() {
    const std::vector<int>& sets = GetBookSetIndexes(filters_->Chosen());
    // The sets keep their order; the list just jumps to the first one that can be raised, and gets
    // no jump if there is none.
    if (const auto ready = std::ranges::find_if(sets, Ready); ready != sets.end())
        list_->JumpTo(int(ready - sets.begin()));
}

// A second tap on the same monster shows the bonuses again.
void SetsPanel::TapMember(int set, int bookId) {
    const dBook* book = GetBookById(bookId);
    if (!book || Busy()) return;
    if (!IsBookOpen(*book)) return Toast::Open(BookTile::OpeningText(*book));
    // Compared before the fields change, and by set as well as book: the same monster tapped in
    // another set's row moves the mark there instead of closing the details.
    const bool sameAgain = set == chosenSet_ && bookId == chosenBook_;
    chosenSet_ = set;
    chosenBook_ = sameAgain ? 0 : bookId;
    screen_.Refresh();
}

void SetsPanel::Draw() {
    for (int filter = 0; filter < filters_->Count(); ++filter)
        filters_->At(filter).SetBadge(AnyReady(filter));
    list_->Redraw();
    member_.Draw(GetBookById(chosenBook_));
    // Follows the same field as the pane, so that the details and the bonuses swap places.
    bonuses_->SetActive(chosenBook_ == 0);
    DrawBonuses();
}

void SetsPanel::DrawBonuses() {
    totals_->Clear();
    for (const eEffectType effect : Effects) {
        const int64_t sum = StatTotals::Instance.Part(StatSource::BookSet, effect);
        StatLine{"efc" + std::to_string(int(effect)), "+" + TextEffectValue(effect, sum)}.AddTo(*totals_);
    }
}

void SetsPanel::DrawRow(Object& row, const dBookSet& set) {
    // The bonus grows by a fixed amount per level: with an increment of 50, level 3 gives 150 and
    // level 4 gives 200. The int64_t parameter makes the product at least 64 bits wide.
    const auto valueAt = [&set](int64_t level) {
        return TextEffectValue(set.abilityType, level * set.abilityValueInc);
    };
    PartOf<Label>(row, "nameText").SetKey("bookset" + std::to_string(set.id));
    PartOf<Label>(row, "levelText").SetText(TextLevel(set.lv));
    PartOf<Label>(row, "effectText").SetText(TextEffectTitle(set.abilityType));
    PartOf<NowNext>(row, "values").Set(valueAt(set.lv), set.lv < Const->bookMaxLv ? valueAt(set.lv + 1) : "");

    auto& members = PartOf<TileGrid>(row, "members");
    // The handler outlives this call, so it keeps its own copies of the set's id and member ids
    // instead of a reference to the set.
    members.onTap = [this, id = set.id, ids = set.set](int n) { TapMember(id, ids.at(size_t(n))); };
    members.Show(int(set.set.size()), [this, &set](GoodsItem& tile, int n) {
        const int id = set.set[n];
        if (const dBook* book = GetBookById(id))
            BookTile::Draw(tile, *book);
        else
            tile.SetEmpty();
        PartOf(*tile.object, "select").SetActive(set.id == chosenSet_ && id == chosenBook_);
    });
    DrawRaise(row, set);
}

void SetsPanel::DrawRaise(Object& row, const dBookSet& set) {
    const bool complete = set.lv >= Const->bookMaxLv;
    PartOf(row, "maxText").SetActive(complete);
    auto& raise = PartOf<CostButton>(row, "raise");
    raise.object->SetActive(!complete);
    raise.button->onClick = [this, id = set.id] { Raise(id); };
    raise.Offer();
    // The text names the level aimed at, which is 4 for a set at level 3.
    if (!CanRaiseBookSet(set))
        raise.Refuse(Text::Format(LocalizationText::GetText("book_set_missing"), set.lv + 1));
}

Routine SetsPanel::Raise(int set) {
    if (Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UpgradeBookSet, nIdCnt{set});
    if (!answer) co_return;
    // The level changes after a successful answer, to the value that the server returned. This
    // must come before ShowFirstReady and Refresh, so that they work with the new level.
    UpdateBookSetLevel(answer->sid, answer->lv);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    ShowFirstReady();
    screen_.Refresh();
}
