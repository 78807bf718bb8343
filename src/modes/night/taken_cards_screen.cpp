/*
 * Lists what the cards taken in this night add up to, first for the hero and then for the
 * monsters. The totals come from the card table screen at each Refresh and aren't stored here, so
 * the list is cleared and built anew. Opening the screen and changing the language both lead to
 * Refresh.
 */
#include "modes/night/taken_cards_screen.h"

#include <span>
#include <string>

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

// The order here is the order of the lines on the screen.
constexpr eSelection HeroCardEffects[] = {
    CrtInc,          CrtDmgInc,    MovInc,       SpdInc,       PierceInc,    NormalAtkInc, SkillDmgInc,
    NormalAtkTarget, Slot1DmgInc,  Slot2DmgInc,  Slot3DmgInc,  Slot4DmgInc,  Slot5DmgInc,  Slot6DmgInc,
    Slot1CoolDec,    Slot2CoolDec, Slot3CoolDec, Slot4CoolDec, Slot5CoolDec, Slot6CoolDec, NormalDoubleTab};
constexpr eSelection MonsterCardEffects[] = {MonAtkInc, MonDefInc,    MonMovInc,
                                             MonSpdInc, MonPierceInc, MonDecDmgInc};

std::string ValueText(eSelection effect, int total) {
    if (effect == NormalDoubleTab) return {};  // Its name is lit once the hero has it.
    // Relies on the values from Slot1CoolDec to Slot6CoolDec being consecutive. With a total of 1,
    // Slot3CoolDec gets "−" and "%", and NormalAtkTarget gets "+" and no unit. A total of 0 gets
    // no sign.
    const bool shortensCooldown = effect >= Slot1CoolDec && effect <= Slot6CoolDec;
    const char* sign = total <= 0 ? "" : shortensCooldown ? "−" : "+";
    const char* unit = effect == NormalAtkTarget || effect == MonDefInc ? "" : "%";
    return sign + std::to_string(DataHandler::GetEffectValue(effect, total)) + unit;
}

void ListEffects(InfoLines& lines, std::span<const eSelection> effects) {
    const auto& table = *Screens::Find<CardTableScreen>();
    for (const eSelection effect : effects) {
        const int total = table.TotalEffect(effect);
        const Color color = total > 0 ? TextColors::Plain : TextColors::Faint;
        // The enum's number is part of the text key, so renumbering eSelection would change which
        // text is shown.
        lines.AddValue(LocalizationText::GetText("HordeNight_info" + std::to_string(int(effect))),
                       ValueText(effect, total), color, color);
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
    // A closed screen needs no update, because Opened fills the list.
    if (!IsOpen()) return;
    lines_->Clear().AddHeading("HordeNight_selection_buff");
    ListEffects(*lines_, HeroCardEffects);
    lines_->AddSeparator().AddHeading("HordeNight_selection_debuff");
    ListEffects(*lines_, MonsterCardEffects);
}
