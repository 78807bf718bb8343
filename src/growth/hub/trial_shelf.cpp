/*
 * Shows a stretch of a trial's levels as rows and opens the run from the one row that can be
 * entered. Rows count from 1, while `next` and the suggested power count over the whole trial, so
 * `before` is added or taken away at each crossing. The owner must set `lockedNote` and `mayEnter`
 * before they are needed, since calling an empty std::function throws.
 */
#include "growth/hub/trial_shelf.h"

#include <algorithm>

#include "battle/battle_manager.h"
#include "battle/spawn/dungeon_waves.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "store/derived/stat_totals.h"
#include "store/families/dungeons.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/main_button.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/level_row.h"
#include "ui/screens/screens.h"

using LocalizationText::GetText;

namespace {

std::string PowerText(eBattleType trial, int level) {
    return Text::Format(GetText("recommand_battlepower"),
                        FormatString::TextBigNumber(SuggestedPower(trial, level)));
}

std::vector<nGoods> RewardsOf(eBattleType trial, int level) {
    const dDungeonInfo* row = DataHandler::GetDungeonRow(trial);
    const nDiffRew* reward = row ? DungeonRules::Level(*row, level) : nullptr;
    return reward ? DungeonRules::Rewards(*reward, 0) : std::vector<nGoods>();
}

// During another battle no trial can be entered.
bool IsWorthATry(eBattleType trial, int level) {
    return BattleManager::Type() == eBattleType::Stage && !IsFarTooHard(trial, level);
}

}  // namespace

void TrialShelf::Bind(Binder& bind, std::string_view path) {
    bind.Part(path, shelf_);
}

void TrialShelf::Show(Levels levels) {
    // Stored first, because DrawRow reads it for each row.
    levels_ = levels;
    shelf_->Show<LevelRow>(levels.count, [this](LevelRow& row, int n) { DrawRow(row, n + 1); });
    const int next = levels.next - levels.before;
    // With 10 levels before and 13 next, this opens on index 2. Once all shown levels are won, the
    // clamp stops at the last row.
    shelf_->OpenOn(std::clamp(next, 1, levels.count) - 1);
    if (!levels.ready || next < 1 || next > levels.count) shelf_->Select(Shelf::None);
}

void TrialShelf::Draw(Levels levels) {
    // Only changed levels move the shelf to the next one; otherwise the player's place in it is
    // kept.
    if (levels != levels_) return Show(levels);
    shelf_->Redraw();
}

bool TrialShelf::Invites(int level) const {
    if (!IsWorthATry(trial_, level)) return false;
    const BigInt power = SuggestedPower(trial_, level);
    // The first level invites without regard to power. For later ones, a suggested power of 0
    // doesn't count as within reach.
    return level == 1 || (power > 0 && power <= StatTotals::Instance.BattlePower());
}

void TrialShelf::DrawRow(LevelRow& row, int level) const {
    using enum LevelRow::State;
    const int trialLevel = levels_.before + level;
    // If the next level isn't ready it counts as locked, so no row has a button then.
    const auto state = trialLevel < levels_.next                     ? Done
                       : trialLevel == levels_.next && levels_.ready ? Open
                                                                     : Locked;
    row.Show(Text::Format(GetText("dg_diff"), level),
             state == Locked ? lockedNote(level) : PowerText(trial_, trialLevel), state);
    row.ShowGains(state == Open ? RewardsOf(trial_, trialLevel) : std::vector<nGoods>());
    row.button->object->SetActive(state == Open);
    row.button->SetBadge(state == Open && Invites(trialLevel));
    ShowAsMain(*row.button->button, IsWorthATry(trial_, trialLevel));
    row.button->button->onClick = [this] { Enter(); };
    row.object->Get<Button>()->onClick = nullptr;  // A tap must not select another level.
}

void TrialShelf::Enter() const {
    if (!mayEnter()) return;
    ButtonSound::Play();
    Screens::Open("DungeonRun", {.number = int(trial_)});
}
