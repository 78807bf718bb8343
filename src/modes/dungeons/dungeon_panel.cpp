#include "modes/dungeons/dungeon_panel.h"

#include "battle/spawn/dungeon_waves.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/dungeon_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "main_layer/hud.h"
#include "modes/dungeons/dungeon_entry.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/main_button.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/level_row.h"
#include "ui/plan/lines.h"
#include "ui/popups/item_use_popup.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(DungeonPanel)

namespace {

using LocalizationText::GetText;

std::string NameOf(int level) {
    return Text::Format(GetText("dg_diff"), level);
}

void DrawLevel(LevelRow& row, const DungeonEntry& dungeon, int level) {
    using enum LevelRow::State;
    const int next = dungeon.NextLevel();
    const BigInt power = SuggestedPower(dungeon.type, level);
    row.Show(NameOf(level),
             Text::Format(GetText("recommand_battlepower"), FormatString::TextBigNumber(power)),
             level < next    ? Done
             : level == next ? Open
                             : Locked);
}

}  // namespace

void DungeonPanel::Bind(Binder& bind) {
    bind.Part("shelf", shelf_);
    bind.Part("detail", detail_);
    bind.Part("detail/autoNext", autoNext_);
    bind.Part("detail/buttons/sweep", sweep_);
    bind.Part("detail/buttons/enter", enter_);
    bind.On("Enter", this, &DungeonPanel::Enter);
    bind.On("AskSweep", this, &DungeonPanel::AskSweep);
    shelf_->onSelect = [this](int) { Draw(); };
    autoNext_->onChange = [](bool on) {
        ButtonSound::Play();
        Hud::SetAutoNext(on);
    };
}

void DungeonPanel::Show(const DungeonEntry& dungeon) {
    dungeon_ = &dungeon;
    shelf_->Show<LevelRow>(dungeon.Levels(),
                           [&dungeon](LevelRow& row, int n) { DrawLevel(row, dungeon, n + 1); });
    shelf_->OpenOn(std::min(dungeon.NextLevel(), dungeon.Levels()) - 1);
}

void DungeonPanel::Draw() {
    shelf_->Redraw();
    const int level = shelf_->Selected() + 1;
    Lines& lines = detail_->Show(NameOf(level));
    if (const nDiffRew* row = DungeonRules::Level(dungeon_->Row(), level)) {
        const bool sweepsOnly = level < dungeon_->NextLevel();
        lines.Power(SuggestedPower(dungeon_->type, level))
            .Heading("all_rewards")
            .Goods(sweepsOnly ? DungeonRules::SweepRewards(*row, 0) : DungeonRules::Rewards(*row, 0));
        if (const float bonus = dungeon_->Bonus(); bonus > 0)
            lines.Effect(dungeon_->bonus, std::lround(bonus * 1e6f), Ink::Better);
    }
    autoNext_->Set(Hud::AutoNext(), false);
    const int wonLevels = dungeon_->NextLevel() - 1;
    sweep_->SetVerbText(wonLevels > 0 ? Text::Format(GetText("dungeon_skip_level"), wonLevels)
                                      : GetText("dungeon_skip"));
    sweep_->Offer();
    sweep_->Refuse(dungeon_->WhyNotSwept());
    enter_->Offer({dungeon_->ticket, 1, 1});
    enter_->Refuse(WhyNotEntered(level));
    const bool winnable =
        wonLevels < dungeon_->Levels() && !IsFarTooHard(dungeon_->type, dungeon_->NextLevel());
    ShowAsMain(*enter_->button, winnable);
    ShowAsMain(*sweep_->button, !winnable && sweep_->Possible());
    const bool useful = dungeon_->PaysWhatIsNeeded();
    enter_->SetBadge(useful && winnable && enter_->Possible());
    sweep_->SetBadge(useful && !winnable && sweep_->Possible());
}

std::string DungeonPanel::WhyNotEntered(int level) const {
    const int next = dungeon_->NextLevel();
    if (level > next) return GetText("awaken_unlock_dungeon");
    if (level < next && next <= dungeon_->Levels())
        return Text::Format(GetText("dungeon_level_cleared"), next);
    return dungeon_->WhyNotEntered();
}

void DungeonPanel::Enter() {
    Screens::Open("DungeonRun", {.number = int(dungeon_->type)});
}

void DungeonPanel::AskSweep() {
    ButtonSound::Play();
    const int wonLevels = dungeon_->NextLevel() - 1;
    const nDiffRew* row = DungeonRules::Level(dungeon_->Row(), wonLevels);
    if (!row) return;
    ItemUsePopup::Open({.used = {dungeon_->ticket, 1, 1},
                        .results = DungeonRules::SweepRewards(*row, dungeon_->Bonus()),
                        .count = CountRange{.most = dungeon_->Progress().ticket},
                        .confirmed = onSweep},
                       {.message = GetText("dungeon_skip_msg"),
                        .title = Text::Format(GetText("dungeon_skip_level"), wonLevels)});
}
