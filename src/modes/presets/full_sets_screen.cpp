/*
 * Lets the player pick the sets of a loadout, save them, rename the loadout, and either equip it
 * or hand its sets to the caller. Each tab is a loadout: TabEntered fills the rows with the
 * offered sets, picks change only the rows, and Draw compares them with the stored sets to decide
 * which buttons to refuse. Leaving a tab or the screen with changes goes through
 * ConfirmDroppingChanges. The caller's callbacks wait in `asking_`, which is emptied before one of
 * them is called, so that a choice isn't also reported as canceled.
 */
#include "modes/presets/full_sets_screen.h"

#include "battle/battle_manager.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/rules/name_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/presets/set_rows.h"
#include "session/net/request.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/rows.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/power_plate.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(FullSetsScreen)

namespace {

using LocalizationText::GetText;

constexpr int LongestName = 10;

// Returns an empty string both for a loadout without a row and for one without a name of its own.
std::string GivenName(int loadout) {
    const cPlayPreset* row = RowAt(DataHandler::presets.totals, loadout);
    return row ? row->name : "";
}

std::string ShownName(int loadout) {
    const std::string name = GivenName(loadout);
    // Loadouts count from 0 but are shown from 1, so loadout 0 without a name gets the number 1.
    return name.empty() ? Text::Format(GetText("skill_preset"), loadout + 1) : name;
}

}  // namespace

void FullSetsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Value("enters", enters_);
    bind.Part("stage/top/label", name_);
    bind.Part("sheet/rows", rows_);
    bind.Part("sheet/buttons/saveButton", save_);
    bind.Part("sheet/buttons/confirmButton", confirm_);
    bind.On("Save", this, &FullSetsScreen::Save);
    bind.On("Confirm", this, &FullSetsScreen::Confirm);
    bind.On("AskName", this, &FullSetsScreen::AskName);
    rows_->onPick = [this] { Refresh(); };
    // With unsaved changes the tab isn't chosen yet: the callback returns false, and the popup's
    // yes chooses the tab later.
    rail->mayChoose = [this](int tab) {
        return !Busy() && ConfirmDroppingChanges([this, tab] { rail->Choose(tab); });
    };
}

// Locks the screen during a battle that has its own sets, because its end undoes all changes.
std::string FullSetsScreen::LockedText(const Opening&) const {
    return !enters_ && DataHandler::presets.putAside ? GetText("donot_move") : "";
}

void FullSetsScreen::Opened(const Opening& opening) {
    asking_ = opening;
    PlanScreen::Opened(opening);
    rows_->CoverSkills(opening.jump == eMoveType::HordeNight);
    // Before a battle the caller's number gives the tab. Otherwise it is the applied loadout,
    // where a negative index such as -1 becomes tab 0.
    rail->Choose(enters_ ? int(opening.number) : std::max(DataHandler::GetAppliedFullSet(), 0));
}

void FullSetsScreen::Closed() {
    const auto onCancel = std::exchange(asking_, {}).canceled;
    if (onCancel) onCancel();
}

bool FullSetsScreen::ConfirmClose() {
    return ConfirmDroppingChanges([this] { Shut(); });
}

// Both TabEntered and Changed start from these sets, so a tab that was just entered counts as
// unchanged.
SetChoice FullSetsScreen::Offered() const {
    return enters_ ? DataHandler::SetsForBattle(Tab()) : DataHandler::GetFullSet(Tab());
}

bool FullSetsScreen::Changed() const {
    return rows_->Sets() != Offered();
}

bool FullSetsScreen::ConfirmDroppingChanges(std::function<void()> onDropped) {
    if (!Changed()) return true;
    ButtonSound::Play();
    QuestionPopup::Open(
        {.message = GetText("totalpreset_cancel"), .yes = std::move(onDropped), .destroys = true});
    return false;
}

void FullSetsScreen::TabEntered() {
    rows_->Show(Offered());
}

void FullSetsScreen::Draw() {
    DrawTabs();
    name_->SetText(ShownName(Tab()));
    const SetChoice sets = rows_->Sets();
    rows_->Show(sets);
    power->PreviewWith(
        DataHandler::StrengthWith({DataHandler::PlayData->weapon, sets.armor, sets.abilities, sets.pets}));
    save_->Offer();
    // Compares with the stored loadout and not with Offered(), so that sets offered for a battle
    // can be saved without an edit if they differ from it.
    if (sets == DataHandler::GetFullSet(Tab())) save_->Refuse(GetText("totalpreset_unchanged"));
    confirm_->Offer();
    // Before a battle nothing has to be saved first, because Confirm passes on the sets as the
    // rows show them.
    if (enters_) return;
    if (Changed())
        confirm_->Refuse(GetText("totalpreset_save_first"));
    else if (DataHandler::GetAppliedFullSet() == Tab())
        confirm_->Refuse(GetText("totalpreset_apply"));
}

void FullSetsScreen::DrawTabs() {
    for (int tab = 0; tab < rail->Count(); ++tab) {
        Object& button = *rail->At(tab).object;
        PartOf<Label>(button, "label").SetText(ShownName(tab));
        PartOf(button, "named").SetActive(!GivenName(tab).empty());
        PartOf(button, "applied").SetActive(DataHandler::GetAppliedFullSet() == tab);
    }
}

// Waits while the fight behind the screen changes the stage.
Routine FullSetsScreen::Confirm() {
    if (Busy()) co_return;
    ButtonSound::Play();
    if (BattleManager::Changing()) {
        // Has to live across the wait, so that a second press or a change of tab can't interfere.
        // It ends with this block, before the sets are used.
        const Hold busy = KeepBusy();
        Toast::Say("donot_interupt");
        co_await Until([] { return !BattleManager::Changing(); });
    }
    if (enters_) {
        // Empties `asking_` before the screen shuts, because Closed calls the `canceled` that it
        // finds there.
        const auto onChosen = std::exchange(asking_, {}).setsChosen;
        Shut();
        if (onChosen) onChosen(Tab(), rows_->Sets());
        co_return;
    }
    DataHandler::ApplyFullSet(Tab());
    Pose();
    Refresh();
}

Routine FullSetsScreen::Save() {
    if (Busy()) co_return;
    ButtonSound::Play();
    const SetChoice sets = rows_->Sets();
    // The request counts presets from 1, so tab 0 saves preset 1. The same object is stored after
    // the answer, so what is kept locally is what was sent.
    const nPreset preset(Tab() + 1, sets.armor, sets.skills, sets.pets, sets.abilities);
    Request request(*this);
    const auto answer = co_await request.Send(Api::SavePreset, preset);
    if (!answer) co_return;
    DataHandler::EditPlayPreset(preset);
    Toast::Say("msg_saved");
    Refresh();
}

void FullSetsScreen::AskName() {
    ButtonSound::Play();
    InputPopup::Open({.message = GetText("totalpreset_desc"),
                      .title = GetText("totalpreset_name_title"),
                      .yesText = GetText("totalpreset_name_change"),
                      .noText = GetText("all_cancel")},
                     {.longest = LongestName, .sent = [this](const std::string& typed) { Rename(typed); }});
}

Routine FullSetsScreen::Rename(std::string typedName) {
    // Read before the wait, so that the answer renames the loadout for which the request was sent.
    const int loadout = Tab();
    const nPresetName newName{loadout + 1,
                              NameRules::FilterSpecialCharacters(FormatString::RemoveBlank(typedName))};
    // Checks the name after blanks and special characters were removed, since that is what gets
    // sent. Ten characters pass, eleven don't, and neither does the name that the loadout already
    // has.
    if (newName.name.empty() || Text::Length(newName.name) > LongestName ||
        newName.name == GivenName(loadout) || !NameRules::IsValidName(newName.name)) {
        MessagePopup::Say("totalpreset_rename_error");
        co_return;
    }
    Request request(*this);
    const auto answer = co_await request.Send(Api::RenamePreset, newName);
    if (!answer) co_return;
    DataHandler::RenameFullSet(loadout, newName.name);
    Refresh();
}
