#include "growth/enhance/stat_upgrades_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "battle/hero_stats.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/char_stats.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "growth/kit/stat_line.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/kit/widgets/value_preview.h"
#include "ui/plan/buy_row.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/tabs.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr int Multipliers[] = {1, 10, 100};  // The levels that the tabs buy at once.
// Added to the id of a stat that costs level points, to get its icon. Stats that cost gold have the same ids.
constexpr int PointIconOffset = 100;

// Always has the decimals of a percentage, because a level may add less than 1 %.
std::string ValueText(const dCharStat& stat, int level) {
    return FormatString::TextEffectValue(stat.abilityType, GetStatValue(stat, level));
}

}  // namespace

void StatUpgradesPanel::Bind(Binder& bind) {
    bind.Part(IsForGold() ? "sheet/gold" : "sheet/points/lines", list_);
    bind.Part(IsForGold() ? "stage/goldSteps" : "stage/pointSteps", multiplierTabs_);
    multiplierTabs_->onSelect = [this](int) { screen_.Refresh(); };
}

const OrderedMap<int, dCharStat>& StatUpgradesPanel::StatRows() const {
    return IsForGold() ? charStats.goldStats : charStats.pointStats;
}

bool StatUpgradesPanel::IsUnlocked(const dCharStat& stat) const {
    return IsForGold() ? IsGoldStatUnlocked(stat) : IsPointStatUnlocked(stat);
}

int StatUpgradesPanel::LevelsPerStep(const dCharStat& stat) const {
    return std::min(Multipliers[multiplierTabs_->Selected()], stat.maxLv - stat.level);
}

BigInt StatUpgradesPanel::Price(const dCharStat& stat, int levels) const {
    return IsForGold() ? GetGoldPrice(stat.abilityType, stat.level, levels) : BigInt(levels);
}

// With gold, the red dot shows if the player can pay for the levels that the selected tab buys. Level points
// are rare, so one is enough.
bool StatUpgradesPanel::HasBadge() const {
    for (const auto& [id, stat] : StatRows())
        if (IsUnlocked(stat) && stat.level < stat.maxLv &&
            (IsForGold() ? Price(stat, LevelsPerStep(stat)) <= Goods->gold : Goods->point > 0))
            return true;
    return false;
}

void StatUpgradesPanel::Enter(eMoveType) {
    AddRecord(IsForGold() ? eCondition::OpenGoldEnhance : eCondition::OpenPointEnhance, 1);
    if (!orderedIds_.empty()) return;
    for (const auto& [id, stat] : StatRows()) orderedIds_.push_back(id);
    // If the critical rate has reached its maximum level by now, it comes last.
    std::ranges::stable_partition(orderedIds_, [this](int id) {
        const dCharStat& stat = *StatRows().Find(id);
        return stat.abilityType != eEffectType::CrtRate || stat.level < stat.maxLv;
    });
    list_->Show<BuyRow>(int(orderedIds_.size()), [this](BuyRow& row, int index) {
        DrawRow(row, *StatRows().Find(orderedIds_[index]));
    });
}

void StatUpgradesPanel::Draw() {
    list_->Redraw();
}

std::string StatUpgradesPanel::UnlockCondition(const dCharStat& stat) const {
    const dCharStat* requiredStat = IsForGold() ? GetGoldStat(stat.condType) : nullptr;
    return (requiredStat ? FormatString::TextEffectTitle(requiredStat->abilityType)
                         : GetText("unlock_player_lv")) +
           Text::Format(GetText("enhance_unlock_condition"), stat.condValue);
}

void StatUpgradesPanel::DrawRow(BuyRow& row, const dCharStat& stat) {
    std::string name = IsForGold() ? FormatString::TextEffectTitle(stat.abilityType)
                                   : GetText("enhancelvpoint" + std::to_string(stat.id));
    if (!IsUnlocked(stat)) {
        row.Show({.name = std::move(name), .state = BuyRow::Content::Locked});
        return row.ShowStatus(UnlockCondition(stat));
    }
    using FormatString::TextInt;
    row.Show({.icon = Assets::GetEnhanceIcon(stat.id + (IsForGold() ? 0 : PointIconOffset)),
              .name = name + LimitNote(stat.abilityType),
              .level = "Lv." + FormatString::TextCountPerBlank(TextInt(stat.level), TextInt(stat.maxLv))});
    const int levels = LevelsPerStep(stat);
    row.values->Set(ValueText(stat, stat.level), levels > 0 ? ValueText(stat, stat.level + levels) : "");
    if (levels <= 0) return row.ShowStatus(GetText("all_max"));
    row.button->SetPrice(
        {GoodsType::Currency, IsForGold() ? Currency::Gold : Currency::LevelPoint, Price(stat, levels)});
    row.button->button->onRepeat = [this, &row, id = stat.id] { BuyStep(row, id); };
}

void StatUpgradesPanel::BuyStep(BuyRow& row, int id) {
    const auto step = [this, id](nIdEnhance& batch) {
        const int levels = LevelsPerStep(*StatRows().Find(id));
        if (!BuyStatLevels(paidWith_, id, levels)) return LevelUp::Result::Impossible;
        batch.aftLv += levels;
        batch.tryCount += levels;
        if (!IsForGold()) batch.useGoods += levels;
        return LevelUp::Result::Succeeded;
    };
    const auto undo = [this](const nIdEnhance& batch) {
        RefundStatLevelsAbove(paidWith_, batch.sid, batch.befLv);
    };
    // Called only if the server allows the new levels. Nothing is left to store: the device has them.
    // Whatever stat a level point raises, it heals the hero by the health that a level for gold adds.
    const auto accept = [this](const auto&, const nIdEnhance& batch) {
        constexpr int healthStat = 2;
        const dCharStat* health = GetGoldStat(healthStat);
        if (!IsForGold() && health) HealHero(BigInt(batch.aftLv - batch.befLv) * health->abilityValueInc);
        return true;
    };
    const LevelUp levelUp{nIdEnhance(id, StatRows().Find(id)->level), step, undo, !IsForGold()};
    const Object* button = row.button->object;
    const LevelUp::Result result =
        IsForGold() ? levelUpBatcher_.OnRepeat(button, Api::EnhanceByGold, levelUp, accept)
                    : levelUpBatcher_.OnRepeat(button, Api::EnhanceByPoints, levelUp, accept);
    if (result == LevelUp::Result::Succeeded) row.PlaySuccess();
}
