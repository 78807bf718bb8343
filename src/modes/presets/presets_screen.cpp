/*
 * Edits one loadout per tab and equips it, or passes its sets to a battle. The rows hold the sets
 * being edited and DataHandler holds the stored ones; HasChanges compares the two. TabEntered
 * copies stored sets into the rows, Save sends the rows' sets and stores them after the answer,
 * and Confirm equips the stored loadout or hands over the rows' sets. Draw sets the buttons' lock
 * reasons by the same comparison, so code that changes either side has to call Refresh.
 */
#include "modes/presets/presets_screen.h"

#include "battle/battle_manager.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/rules/name_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/presets/loadout_rows.h"
#include "session/net/request.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/rows.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/power_plate.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(PresetsScreen)

namespace {

using LocalizationText::GetText;

constexpr int MaxNameLength = 10;

// An empty result means that the loadout has no row or no name. DrawTabs uses this to decide
// whether to show the "named" mark.
std::string CustomName(int loadout) {
    const cPlayPreset* row = RowAt(DataHandler::presets.loadouts, loadout);
    return row ? row->name : "";
}

std::string ShownName(int loadout) {
    const std::string name = CustomName(loadout);
    // The number shown is one higher than the index: an unnamed loadout 5 is shown with 6.
    return name.empty() ? Text::Format(GetText("skill_preset"), loadout + 1) : name;
}

}  // namespace

void PresetsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Value("enters", isForBattle_);
    bind.Part("stage/top/label", name_);
    bind.Part("stage/plate", power_);
    bind.Part("sheet/rows", rows_);
    bind.Part("sheet/buttons/saveButton", save_);
    bind.Part("sheet/buttons/confirmButton", confirm_);
    bind.On("Save", this, &PresetsScreen::Save);
    bind.On("Confirm", this, &PresetsScreen::Confirm);
    bind.On("AskName", this, &PresetsScreen::OpenRenamePopup);
    // A picker has only changed the number of a set so far. The tiles, the power and the buttons
    // follow with the refresh.
    rows_->onSelect = [this] { Refresh(); };
    // Returning false keeps the current tab while the popup asks. Its yes then selects the tab
    // that was wanted, and TabEntered replaces the edited sets.
    rail->canSelect = [this](int tab) {
        return !IsBusy() && ConfirmDroppingChanges([this, tab] { rail->Select(tab); });
    };
}

// Locks the screen during a battle that has its own sets, because the player's former sets are equipped again
// when the battle ends.
std::string PresetsScreen::LockReason(const ScreenArguments&) const {
    return !isForBattle_ && DataHandler::presets.replacedSets ? GetText("donot_move") : "";
}

void PresetsScreen::Opened(const ScreenArguments& arguments) {
    arguments_ = arguments;
    PlanScreen::Opened(arguments);
    rows_->HideSkills(arguments.jump == eMoveType::HordeNight);
    // If the applied loadout's index is negative, for example -1, the first tab is selected.
    rail->Select(isForBattle_ ? int(arguments.number) : std::max(DataHandler::GetAppliedLoadout(), 0));
}

void PresetsScreen::Closed() {
    const auto onCancel = std::exchange(arguments_, {}).onCancel;
    if (onCancel) onCancel();
}

bool PresetsScreen::ConfirmClose() {
    // The popup's yes closes with ForceClose, which doesn't ask again.
    return ConfirmDroppingChanges([this] { ForceClose(); });
}

bool PresetsScreen::HasChanges() const {
    return rows_->Sets() != DataHandler::GetLoadout(CurrentTab());
}

bool PresetsScreen::ConfirmDroppingChanges(std::function<void()> onDropped) {
    if (!HasChanges()) return true;
    ButtonSound::Play();
    QuestionPopup::Open(
        {.message = GetText("totalpreset_cancel"), .yes = std::move(onDropped), .isDestructive = true});
    return false;
}

void PresetsScreen::TabEntered() {
    rows_->Show(DataHandler::GetLoadout(CurrentTab()));
}

void PresetsScreen::Draw() {
    DrawTabs();
    name_->SetText(ShownName(CurrentTab()));
    const SetChoice sets = rows_->Sets();
    // Looks redundant, but redraws the tiles and pickers after a pick, which by itself changes
    // only `sets_` in the rows.
    rows_->Show(sets);
    power_->PreviewTotals(
        DataHandler::StrengthWith({DataHandler::PlayData->weapon, sets.armor, sets.abilities, sets.pets}));
    save_->SetPrice();
    if (!HasChanges()) save_->SetLockReason(GetText("totalpreset_unchanged"));
    confirm_->SetPrice();
    // For a battle, changed sets can be confirmed without saving, and so can the loadout that is
    // already applied.
    if (isForBattle_) return;
    if (HasChanges())
        confirm_->SetLockReason(GetText("totalpreset_save_first"));
    else if (DataHandler::GetAppliedLoadout() == CurrentTab())
        confirm_->SetLockReason(GetText("totalpreset_apply"));
}

void PresetsScreen::DrawTabs() {
    for (int tab = 0; tab < rail->Count(); ++tab) {
        Object& button = *rail->At(tab).object;
        PartOf<Label>(button, "label").SetText(ShownName(tab));
        PartOf(button, "named").SetActive(!CustomName(tab).empty());
        PartOf(button, "applied").SetActive(DataHandler::GetAppliedLoadout() == tab);
    }
}

void PresetsScreen::Confirm() {
    if (IsBusy()) return;
    ButtonSound::Play();
    if (BattleManager::IsChanging()) return Toast::OpenByKey("donot_interupt");
    if (isForBattle_) {
        // Clears all arguments, so that closing doesn't call `onCancel`.
        const auto onSetsSelected = std::exchange(arguments_, {}).onSetsSelected;
        // Closing leaves the tab and the rows as they are; the callback below still reads both.
        ForceClose();
        if (onSetsSelected) onSetsSelected(CurrentTab(), rows_->Sets());
        return;
    }
    // Read before ApplyLoadout, to tell afterwards whether it changed the abilities. The message
    // appears only in that case.
    const int abilities = DataHandler::GetEquippedSets().abilities;
    DataHandler::ApplyLoadout(CurrentTab());
    if (DataHandler::GetEquippedSets().abilities != abilities) Toast::OpenByKey("msg_saved");
    PlayPose();
    Refresh();
}

Routine PresetsScreen::Save() {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    const SetChoice sets = rows_->Sets();
    // Tab 0 is preset 1 in the request. Building the preset before the wait keeps later picks out
    // of what is stored.
    const nPreset preset(CurrentTab() + 1, sets.armor, sets.skills, sets.pets, sets.abilities);
    Request request(*this);
    const auto answer = co_await request.Send(Api::SavePreset, preset);
    // Without an answer the stored loadout stays as it was, and the rows keep the player's
    // changes.
    if (!answer) co_return;
    DataHandler::SetLoadout(preset);
    Toast::OpenByKey("msg_saved");
    Refresh();
}

void PresetsScreen::OpenRenamePopup() {
    ButtonSound::Play();
    InputPopup::Open(
        {.message = GetText("totalpreset_desc"),
         .title = GetText("totalpreset_name_title"),
         .yesText = GetText("totalpreset_name_change"),
         .noText = GetText("all_cancel")},
        {.maxLength = MaxNameLength, .onSubmit = [this](const std::string& typed) { Rename(typed); }});
}

// Takes the name by value, because the coroutine goes on after the popup's callback has returned,
// when a reference to the typed text might no longer be valid.
Routine PresetsScreen::Rename(std::string typedName) {
    // The tab may be another one when the answer arrives, so the index is kept from the start.
    const int loadout = CurrentTab();
    const nPresetName newName{loadout + 1,
                              NameRules::FilterSpecialCharacters(FormatString::RemoveBlank(typedName))};
    // The cleaned name is what counts: one made only of blanks ends up empty and is refused. A
    // name of 10 characters is accepted, one of 11 isn't.
    if (newName.name.empty() || Text::Length(newName.name) > MaxNameLength ||
        newName.name == CustomName(loadout) || !NameRules::IsValidName(newName.name)) {
        MessagePopup::OpenByKey("totalpreset_rename_error");
        co_return;
    }
    Request request(*this);
    const auto answer = co_await request.Send(Api::RenamePreset, newName);
    if (!answer) co_return;
    DataHandler::RenameLoadout(loadout, newName.name);
    Refresh();
}
