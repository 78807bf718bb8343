/*
 * Shows a row for each treasure, where copies are spent on tries to level up or, at the maximum
 * level, sold. A try changes the store at once through RollLevelUp, and the batcher gets an undo
 * and a handler for the server's answer along with it. A sale works the other way round: the store
 * changes only after the answer. Rows look up their treasure by id at each draw, so a redraw of
 * the list is enough to show a new state.
 */
#include "growth/enhance/treasure_panel.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/treasures.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "growth/kit/stat_line.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/treasures.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/kit/widgets/value_preview.h"
#include "ui/plan/buy_row.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

std::string ValueText(const dTreasure& treasure, int level) {
    return TextEffectValue(treasure.abilityType, GetTreasureValue(treasure.abilityType, level));
}

// Returns the chance of the next try or, at the maximum level, the number of copies to sell.
std::string ChanceOrSpareCopies(const dTreasure& treasure) {
    if (!treasure.have) return {};
    constexpr int decimals = 0;
    if (treasure.level < treasure.maxLv)
        return Text::Format(GetText("all_succrate"),
                            TextPercent(GetTreasureChance(treasure.level), decimals));
    return treasure.count > 0 ? "×" + TextInt(treasure.count) : std::string();
}

// Makes one try and notes it in the batch. The copy is spent whether or not the try succeeds, so
// the counts change before the roll, and only the level depends on its result. A failure followed
// by a success lowers aftCnt by 2, raises tryCount and useGoods by 2, and raises aftLv by 1.
LevelUp::Result RollLevelUp(nIdEnhance& batch) {
    const dTreasure& treasure = *GetTreasure(batch.sid);
    // Leaves before the batch is touched, so an impossible try is not counted.
    if (treasure.count <= 0 || treasure.level >= treasure.maxLv) return LevelUp::Result::Impossible;
    --batch.aftCnt;
    ++batch.tryCount;
    ++batch.useGoods;
    if (!TryLevelUpTreasure(batch.sid)) return LevelUp::Result::Failed;
    ++batch.aftLv;
    return LevelUp::Result::Succeeded;
}

}  // namespace

void TreasurePanel::Bind(Binder& bind) {
    bind.Part("sheet/treasures", list_);
}

bool TreasurePanel::HasBadge() const {
    // Copies count at the maximum level too, because they can still be sold there.
    for (const auto& [id, treasure] : GetTreasures())
        if (treasure.count > 0) return true;
    return false;
}

void TreasurePanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenTreasure, 1);
    // The rows are built once; later visits rely on Draw. The callback holds its own copy of the
    // ids, because the local vector is gone by the time the list is redrawn.
    if (list_->Count() > 0) return;
    std::vector<int> ids;
    for (const auto& [id, treasure] : GetTreasures()) ids.push_back(id);
    list_->Show<BuyRow>(int(ids.size()),
                        [this, ids](BuyRow& row, int n) { DrawRow(row, *GetTreasure(ids[n])); });
}

void TreasurePanel::Draw() {
    list_->Redraw();
}

void TreasurePanel::DrawRow(BuyRow& row, const dTreasure& treasure) {
    const int id = treasure.id, level = treasure.level;
    const bool isAtMax = treasure.have && level >= treasure.maxLv;
    const SpriteRef icon = Assets::GetIcon(GoodsType::Treasure, id);
    row.Show({.icon = icon,
              .name = GetGoodsName(GoodsType::Treasure, id),
              .level = treasure.have ? TextLevel(level) : "",
              .note = TextEffectTitle(treasure.abilityType) + LimitNote(treasure.abilityType),
              .chance = ChanceOrSpareCopies(treasure),
              .state = treasure.have ? BuyRow::Content::Available : BuyRow::Content::NotOwned});
    auto& sell = PartOf<CostButton>(*row.object, "sell");
    // Set in both directions at each draw, because the same row is drawn again after its treasure
    // reaches the maximum level or its copies are sold.
    sell.object->SetActive(isAtMax && treasure.count > 0);
    if (!treasure.have) {
        // Previews the step from nothing to level 1, since a treasure that the player lacks has no
        // value yet.
        row.values->Set(TextEffectValue(treasure.abilityType, 0), ValueText(treasure, 1));
        row.ShowStatus(GetText("all_nothave"));
    } else if (isAtMax) {
        row.values->Set(ValueText(treasure, level));
        row.ShowStatus(treasure.count > 0 ? "" : GetText("all_max"));
        // The count is widened to 64 bits before it is multiplied, so that a large stock cannot
        // overflow an int. At a price of 50, 12 copies show 600.
        sell.SetPrice(Assets::GetIcon(GoodsType::Currency, Currency::Gems),
                      TextInt(int64_t{treasure.count} * Const->gearTreasureSellPrice));
        sell.button->onClick = [this, id] { Sell(id); };
    } else {
        row.values->Set(ValueText(treasure, level), ValueText(treasure, level + 1));
        row.button->SetPrice(icon, TextCountPerRed(treasure.count, 1),
                             treasure.count > 0 ? "" : CostButton::MissingGoodsText(GoodsType::Treasure, id));
        // Keeps the id instead of the treasure, so each repeat reads the level and count of that
        // moment.
        row.button->button->onRepeat = [this, &row, id] { TryLevelUp(row, id); };
    }
}

void TreasurePanel::TryLevelUp(BuyRow& row, int id) {
    const dTreasure& treasure = *GetTreasure(id);
    // Restores the count along with the level, because failed tries use up copies without changing
    // the level.
    const auto undo = [](const nIdEnhance& batch) { SetTreasureLevel(batch.sid, batch.befLv, batch.befCnt); };
    // An answer without the treasure's state is turned down, and the store keeps what it has.
    const auto accept = [](const nTreasureEnhanceReturn& answer, const nIdEnhance&) {
        if (answer.playGearTreasure) SetTreasureState(*answer.playGearTreasure);
        return answer.playGearTreasure.has_value();
    };
    const LevelUp::Result result =
        levelUpBatcher_.OnRepeat(row.button->object, Api::EnhanceTreasure,
                                 {nIdEnhance(id, treasure.level, treasure.count), RollLevelUp, undo}, accept);
    // An impossible try plays neither effect.
    if (result == LevelUp::Result::Succeeded) row.PlaySuccess();
    if (result == LevelUp::Result::Failed) row.PlayFailure();
}

Routine TreasurePanel::Sell(int id) {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    // The popup shows the difference between the balances before and after the request, so this
    // must be read before it is sent.
    const int gemsBefore = GetGems();
    Request request(screen_);
    const auto answer = co_await request.Send(Api::SellTreasure, nIdCnt{id});
    if (!answer || !answer->playCurrency || !answer->playGearTreasure) co_return;
    SetTreasureState(*answer->playGearTreasure);
    screen_.Refresh();
    GoodsPopup::Open({{GoodsType::Currency, Currency::FreeGems, GetGems() - gemsBefore}});
}
