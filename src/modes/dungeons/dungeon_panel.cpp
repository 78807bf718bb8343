/*
 * Shows the levels of one dungeon and the details of the selected level. Show must come before
 * Draw, because it sets the dungeon that the other methods read; selecting a level then draws the
 * panel again. Entering hands over to the DungeonRun screen, while a sweep is confirmed in a popup
 * first and then goes to the callback onSweep.
 */
#include "modes/dungeons/dungeon_panel.h"

#include "battle/spawn/dungeon_waves.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/dungeon_rules.h"
#include "data/rules/rates.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "main_layer/hud.h"
#include "modes/dungeons/dungeon_entry.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/level_row.h"
#include "ui/popups/item_use_popup.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(DungeonPanel)

namespace {

using LocalizationText::GetText;

std::string LevelName(int level) {
    return Text::Format(GetText("dg_diff"), level);
}

// With 4 as the next level, levels 1 to 3 are done, 4 is available and 5 is locked. A locked row
// has a hint in place of the suggested power.
void DrawLevel(LevelRow& row, const DungeonEntry& dungeon, int level) {
    using enum LevelRow::State;
    const int next = dungeon.NextLevel();
    const auto state = level < next ? Done : level == next ? Available : Locked;
    const std::string power = FormatString::TextBigNumber(SuggestedPower(dungeon.type, level));
    row.Show(LevelName(level),
             state == Locked ? GetText("awaken_unlock_dungeon")
                             : Text::Format(GetText("recommand_battlepower"), power),
             state);
}

}  // namespace

void DungeonPanel::Bind(Binder& bind) {
    bind.Part("shelf", levelList_);
    bind.Part("detail", detail_);
    bind.Part("detail/autoNext", autoNext_);
    bind.Part("detail/buttons/sweep", sweep_);
    bind.Part("detail/buttons/enter", enter_);
    bind.On("Enter", this, &DungeonPanel::Enter);
    bind.On("AskSweep", this, &DungeonPanel::ConfirmSweep);
    levelList_->onSelect = [this](int) { Draw(); };
    autoNext_->onChange = [](bool on) {
        ButtonSound::Play();
        Hud::SetAutoNext(on);
    };
}

void DungeonPanel::Show(const DungeonEntry& dungeon) {
    // Only the address is kept, so the entry must outlive the panel's use of it, as the rows of
    // the static table do.
    dungeon_ = &dungeon;
    levelList_->Show<LevelRow>(dungeon.LevelCount(),
                               [&dungeon](LevelRow& row, int n) { DrawLevel(row, dungeon, n + 1); });
    // Levels count from 1, rows from 0. When all of 20 levels are won, the next level is 21, and
    // the minimum keeps the selection on the last row, 19.
    levelList_->SelectNearTop(std::min(dungeon.NextLevel(), dungeon.LevelCount()) - 1);
}

void DungeonPanel::Draw() {
    levelList_->Redraw();
    const int level = levelList_->Selected() + 1;
    InfoLines& lines = detail_->Show(LevelName(level));
    if (const nDiffRew* row = DungeonRules::FindLevel(dungeon_->Row(), level)) {
        // A level that is already won can't be entered again, so it shows what a sweep brings. The
        // others show the rewards of a fight.
        const bool sweepsOnly = level < dungeon_->NextLevel();
        constexpr float noBonus = 0;  // The bonus has a line of its own.
        lines.AddSuggestedPower(SuggestedPower(dungeon_->type, level))
            .AddHeading("all_rewards")
            .AddGoods(sweepsOnly ? DungeonRules::SweepRewards(*row, noBonus)
                                 : DungeonRules::Rewards(*row, noBonus));
        // Turns the fraction back into a rate. Rounding matters, because a float product can lie
        // just below the whole number.
        if (const float bonus = dungeon_->Bonus(); bonus > 0)
            lines.AddEffect(dungeon_->bonusEffect, std::lround(bonus * FullRate), TextColors::Better);
    }
    // Hud holds this setting, so the toggle is matched to it at each drawing.
    autoNext_->Set(Hud::AutoNext(), false);
    const int wonLevels = dungeon_->NextLevel() - 1;
    sweep_->SetVerbText(wonLevels > 0 ? Text::Format(GetText("dungeon_skip_level"), wonLevels)
                                      : GetText("dungeon_skip"));
    sweep_->SetPrice();
    sweep_->SetLockReason(dungeon_->SweepRefusal());
    enter_->SetPrice({dungeon_->ticketType, 1, 1});
    enter_->SetLockReason(EnterRefusal(level));
}

// With level 5 of 10 next, level 6 is locked, level 4 points to level 5, and level 5 depends on
// the dungeon itself. When all are won, next is 11, so each level gets the dungeon's own refusal.
std::string DungeonPanel::EnterRefusal(int level) const {
    const int next = dungeon_->NextLevel();
    if (level > next) return GetText("awaken_unlock_dungeon");
    if (level < next && next <= dungeon_->LevelCount())
        return Text::Format(GetText("dungeon_level_cleared"), next);
    return dungeon_->EnterRefusal();
}

// The selected level isn't passed on, because a run always fights the next one.
void DungeonPanel::Enter() {
    Screens::Open("DungeonRun", {.number = int(dungeon_->type)});
}

void DungeonPanel::ConfirmSweep() {
    ButtonSound::Play();
    const int wonLevels = dungeon_->NextLevel() - 1;
    const nDiffRew* row = DungeonRules::FindLevel(dungeon_->Row(), wonLevels);
    if (!row) return;
    ItemUsePopup::Open({.used = {dungeon_->ticketType, 1, 1},
                        .results = DungeonRules::SweepRewards(*row, dungeon_->Bonus()),
                        .countRange = CountRange{.max = dungeon_->State().ticket},
                        .onConfirm = onSweep},
                       {.message = GetText("dungeon_skip_msg"),
                        .title = Text::Format(GetText("dungeon_skip_level"), wonLevels)});
}
