/*
 * Sells stat levels for gold or level points, with paidWith_ choosing the stats, the balance, the
 * price and the server call. Stride turns the chosen tab into a number of levels, and the row's
 * price, its preview and the purchase in Raise all use it, so that the player gets what the button
 * shows. Enter builds the list once and starts FollowEarnings, which runs until Leave.
 */
#include "growth/enhance/stat_lines_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/char_stats.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "growth/kit/stats.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "ui/kit/widgets/now_next.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/buy_row.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/tabs.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr int Multipliers[] = {1, 10, 100};  // The tab after them buys all levels that the player can pay.
constexpr int PointIcons = 100;              // Added to the stat's id.

std::string ValueText(const dCharStat& line, int level) {
    return StatText(line.abilityType, LineValue(line, level));
}

// Returns the maximum level as text, or nothing if no player will ever reach it.
std::string LastLevel(const dCharStat& line) {
    constexpr int unreachable = 1'000'000;
    return line.maxLv < unreachable
               ? Text::Format(GetText("enhance_max_level"), FormatString::TextInt(line.maxLv))
               : std::string();
}

}  // namespace

void StatLinesPanel::Bind(Binder& bind) {
    bind.Part(ForGold() ? "sheet/gold" : "sheet/points/lines", list_);
    bind.Part(ForGold() ? "stage/goldSteps" : "stage/pointSteps", multiplier_);
    multiplier_->onChoose = [this](int) { screen_.Refresh(); };
}

BigInt StatLinesPanel::Held() const {
    return ForGold() ? Goods->gold : BigInt(Goods->point);
}

// The battle behind the screen still earns gold, which raises what "Max" can buy.
Routine StatLinesPanel::FollowEarnings() {
    for (;;) {
        co_await EndOfFrame();
        // Draw stores the balance in drawnWith_, so a change of the balance causes one redraw and
        // not one per frame. The other tabs are skipped, as their number of levels doesn't depend
        // on the balance.
        if (screen_.IsPresent() && BuysMost() && Held() != drawnWith_) Draw();
    }
}

const OrderedMap<int, dCharStat>& StatLinesPanel::Lines() const {
    return ForGold() ? charStats.goldLines : charStats.pointLines;
}

bool StatLinesPanel::IsOpen(const dCharStat& line) const {
    return ForGold() ? IsGoldLineOpen(line) : IsPointLineOpen(line);
}

bool StatLinesPanel::BuysMost() const {
    // Tabs 0 to 2 are indexes into Multipliers; 3, its size, is the tab after them. Code that
    // indexes the array must rule out that tab first, as Stride does.
    return multiplier_->Chosen() == std::ssize(Multipliers);
}

// Returns at least 1 even if the player can't pay it, so that the row shows the price of a level.
int StatLinesPanel::Stride(const dCharStat& line) const {
    const int wanted =
        BuysMost() ? std::max(GetAffordableLevels(paidWith_, line), 1) : Multipliers[multiplier_->Chosen()];
    // Cut to the levels that are left: at level 95 of 100, the tab for 10 gives 5. At the maximum
    // the result is 0, which DrawRow shows as complete.
    return std::min(wanted, line.maxLv - line.level);
}

BigInt StatLinesPanel::Price(const dCharStat& line, int levels) const {
    return ForGold() ? GoldPrice(line.abilityType, line.level, levels) : BigInt(levels);
}

// Level points are rare, so the red dot shows as soon as one level can be bought, whichever tab is selected.
// The same goes for "Max".
bool StatLinesPanel::Badge() const {
    const BigInt balance = Held();
    // For gold with a fixed tab, the whole batch must be affordable: with 10 selected and at least
    // 10 levels left, gold for 9 gives no badge.
    const bool oneLevelIsEnough = !ForGold() || BuysMost();
    for (const auto& [id, line] : Lines())
        if (IsOpen(line) && line.level < line.maxLv &&
            Price(line, oneLevelIsEnough ? 1 : Stride(line)) <= balance)
            return true;
    return false;
}

void StatLinesPanel::Enter(eMoveType) {
    AddRecord(ForGold() ? eCondition::OpenGoldEnhance : eCondition::OpenPointEnhance, 1);
    following_ = FollowEarnings();
    if (!order_.empty()) return;
    for (const auto& [id, line] : Lines()) order_.push_back(id);
    // Moves a CrtRate stat that is at its maximum to the end, and keeps the order of the others.
    // This runs while order_ is empty, so a stat that reaches its maximum later keeps its place.
    std::ranges::stable_partition(order_, [this](int id) {
        const dCharStat& line = *Lines().Find(id);
        return line.abilityType != eEffectType::CrtRate || line.level < line.maxLv;
    });
    list_->Show<BuyRow>(int(order_.size()),
                        [this](BuyRow& row, int n) { DrawRow(row, *Lines().Find(order_[n])); });
}

void StatLinesPanel::Draw() {
    drawnWith_ = Held();
    list_->Redraw();
}

std::string StatLinesPanel::Condition(const dCharStat& line) const {
    // A gold stat can depend on the level of another stat. Without one, and for point stats, the
    // condition names the player's level.
    const dCharStat* requiredStat = ForGold() ? GetGoldLine(line.condType) : nullptr;
    return (requiredStat ? FormatString::TextEffectTitle(requiredStat->abilityType)
                         : GetText("unlock_player_lv")) +
           Text::Format(GetText("enhance_unlock_condition"), line.condValue);
}

void StatLinesPanel::DrawRow(BuyRow& row, const dCharStat& line) {
    std::string name = ForGold() ? FormatString::TextEffectTitle(line.abilityType)
                                 : GetText("enhancelvpoint" + std::to_string(line.id));
    if (!IsOpen(line)) {
        row.Show({.name = std::move(name), .look = BuyRow::Head::Locked});
        return row.Conclude(Condition(line));
    }
    row.Show({.icon = Assets::GetEnhanceIcon(line.id + (ForGold() ? 0 : PointIcons)),
              .name = std::move(name),
              .level = "Lv." + FormatString::TextInt(line.level),
              .note = LastLevel(line)});
    const int levels = Stride(line);
    row.values->Set(ValueText(line, line.level), levels > 0 ? ValueText(line, line.level + levels) : "");
    if (levels <= 0) return row.Conclude(GetText("all_max"));
    row.button->Offer(
        {GoodsType::Currency, ForGold() ? Currency::Gold : Currency::LevelPoint, Price(line, levels)});
    // The handler keeps the id and not the stat, and Raise looks the stat up again, so that a
    // repeat starts from the current level.
    row.button->button->onRepeat = [this, &row, id = line.id] { Raise(row, id); };
}

void StatLinesPanel::Raise(BuyRow& row, int id) {
    const auto step = [this, id](nIdEnhance& batch) {
        // Worked out anew for each step, since the one before changed the level and the balance.
        // Two steps of 10 add 20 to aftLv and tryCount, and for points 20 to useGoods too, as a
        // level costs one point.
        const int levels = Stride(*Lines().Find(id));
        if (!BuyLevels(paidWith_, id, levels)) return LevelUp::Step::Impossible;
        batch.aftLv += levels;
        batch.tryCount += levels;
        if (!ForGold()) batch.useGoods += levels;
        return LevelUp::Step::Raised;
    };
    // Passes befLv, the level before the batch, so that the whole batch is taken back and not just
    // its last step.
    const auto undo = [this](const nIdEnhance& batch) { TakeBackLevels(paidWith_, batch.sid, batch.befLv); };
    const auto accept = [](const auto&, const nIdEnhance&) {
        return true;
    };  // The device already has the new levels.
    const LevelUp levelUp{nIdEnhance(id, Lines().Find(id)->level), step, undo};
    const Object* button = row.button->object;
    const LevelUp::Step result = ForGold() ? levelUp_.Repeat(button, Api::EnhanceByGold, levelUp, accept)
                                           : levelUp_.Repeat(button, Api::EnhanceByPoints, levelUp, accept);
    if (result == LevelUp::Step::Raised) row.Succeed();
}
