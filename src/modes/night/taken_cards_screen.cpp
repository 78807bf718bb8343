#include "modes/night/taken_cards_screen.h"

#include <algorithm>
#include <span>
#include <vector>

#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "modes/night/card_table_screen.h"
#include "store/families/night.h"
#include "ui/plan/info_lines.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(TakenCardsScreen)

namespace {

using enum eSelection;

constexpr eSelection HeroCardEffects[] = {
    CrtInc,          CrtDmgInc,    MovInc,       SpdInc,       PierceInc,    NormalAtkInc, SkillDmgInc,
    NormalAtkTarget, Slot1DmgInc,  Slot2DmgInc,  Slot3DmgInc,  Slot4DmgInc,  Slot5DmgInc,  Slot6DmgInc,
    Slot1CoolDec,    Slot2CoolDec, Slot3CoolDec, Slot4CoolDec, Slot5CoolDec, Slot6CoolDec, NormalDoubleTab};
constexpr eSelection MonsterCardEffects[] = {MonAtkInc, MonDefInc,    MonMovInc,
                                             MonSpdInc, MonPierceInc, MonDecDmgInc};

bool IsWithoutPercent(eSelection effect) {
    return effect == NormalAtkTarget || effect == MonDefInc;
}

bool ShortensCooldown(eSelection effect) {
    return effect >= Slot1CoolDec && effect <= Slot6CoolDec;
}

// Lists effects. Those that the taken cards have are at the top.
void ListEffects(InfoLines& lines, std::span<const eSelection> effects) {
    const auto& table = *Screens::Find<CardTableScreen>();
    std::vector<eSelection> rows(effects.begin(), effects.end());
    std::ranges::stable_partition(rows,
                                  [&table](eSelection effect) { return table.TotalEffect(effect) > 0; });
    for (const eSelection effect : rows) {
        const int total = table.TotalEffect(effect);
        const Color color = total > 0 ? TextColors::Plain : TextColors::Faint;
        const char* sign = total <= 0 ? "" : ShortensCooldown(effect) ? "−" : "+";
        lines.AddValue(LocalizationText::GetText("HordeNight_info" + std::to_string(int(effect))),
                       sign + std::to_string(DataHandler::GetEffectValue(effect, total)) +
                           (IsWithoutPercent(effect) ? "" : "%"),
                       color, color);
    }
}

}  // namespace

void TakenCardsScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("window/lines", lines_);
}

void TakenCardsScreen::Opened(const ScreenArguments&) {
    Refresh();
}

void TakenCardsScreen::Refresh() {
    if (!IsOpen()) return;
    lines_->Clear().AddHeading("HordeNight_selection_buff");
    ListEffects(*lines_, HeroCardEffects);
    lines_->AddSeparator().AddHeading("HordeNight_selection_debuff");
    ListEffects(*lines_, MonsterCardEffects);
}
