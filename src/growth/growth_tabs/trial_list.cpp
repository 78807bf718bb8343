/*
 * Turns a trial's progress into rows that are done, available or locked. Show stores the levels
 * and builds the rows, while Draw reuses them as long as the levels are equal. The owner must set
 * lockReason and canEnter before rows are drawn or tapped.
 */
#include "growth/growth_tabs/trial_list.h"

#include <algorithm>

#include "battle/spawn/dungeon_waves.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/level_row.h"
#include "ui/screens/screens.h"

using LocalizationText::GetText;

namespace {

std::string PowerText(eBattleType trial, int level) {
    return Text::Format(GetText("recommand_battlepower"),
                        FormatString::TextBigNumber(SuggestedPower(trial, level)));
}

}  // namespace

void TrialList::Bind(Binder& bind, std::string_view path) {
    bind.Part(path, list_);
}

void TrialList::Show(Levels levels) {
    levels_ = levels;
    list_->Show<LevelRow>(levels.count, [this](LevelRow& row, int n) { DrawRow(row, n + 1); });
    const int next = levels.nextLevel - levels.levelsBefore;
    // With 5 levels before and 5 shown, next level 7 selects index 1. Next level 12 is clamped to
    // the last row, index 4, and next level 3 to index 0.
    list_->SelectNearTop(std::max(std::min(next, levels.count), 1) - 1);
    // The list has scrolled by now, so this only removes the selection if no shown level can be
    // entered.
    if (!levels.nextUnlocked || next < 1 || next > levels.count) list_->Select(SelectableList::None);
}

void TrialList::Draw(Levels levels) {
    if (levels != levels_) return Show(levels);
    list_->Redraw();
}

void TrialList::DrawRow(LevelRow& row, int level) const {
    using enum LevelRow::State;
    const int trialLevel = levels_.levelsBefore + level;
    const auto state = trialLevel < levels_.nextLevel                            ? Done
                       : trialLevel == levels_.nextLevel && levels_.nextUnlocked ? Available
                                                                                 : Locked;
    row.Show(Text::Format(GetText("dg_diff"), level),
             state == Locked ? lockReason(level) : PowerText(trial_, trialLevel), state);
    row.button->object->SetActive(state == Available);
    row.button->button->onClick = [this] { EnterTrial(); };
    row.object->Get<Button>()->onClick = nullptr;  // A tap must not select another level.
}

void TrialList::EnterTrial() const {
    // Asked at the tap, since the screen may have become busy after the row was drawn.
    if (!canEnter()) return;
    ButtonSound::Play();
    Screens::Open("DungeonRun", {.number = int(trial_)});
}
