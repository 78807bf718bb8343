/*
 * Connects the controls of the game tab to the services that hold the settings. Draw copies the
 * current values into the controls, and each control's handler writes its change straight back.
 * The panel keeps no values of its own, only the controls, whose positions in their lists serve as
 * indices into Volume, SwitchTable, the zoom levels and ListedLanguages. Reordering one side
 * therefore requires reordering the other.
 */
#include "settings/game_panel.h"

#include <algorithm>

#include "assets/mixer.h"
#include "battle/field/battle_camera.h"
#include "battle/hud/battle_switches.h"
#include "core/preferences.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "session/language.h"
#include "session/save_service.h"
#include "session/services/frame_rate.h"
#include "settings/inner_popups.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/message_popup.h"

namespace {

// The languages in the order of the popup's rows.
constexpr eLanguage ListedLanguages[] = {eLanguage::English, eLanguage::Korean, eLanguage::Japanese,
                                         eLanguage::ChineseTraditional};

// Passes on the switches of which the battle and the game loop keep copies.
void ApplySwitches() {
    BattleSwitches::ShowDamageNumbers(Preferences::IsOn(Switch::DamageNumbers));
    BattleSwitches::ShowSkillEffects(Preferences::IsOn(Switch::SkillEffects));
    FrameRate::Apply();
}

}  // namespace

void GamePanel::Bind(Binder& bind) {
    bind.Parts("sheet/game/left/volumes", volumeSliders_);
    bind.Part("sheet/game/switches/content", switchList_);
    bind.Parts("stage/foot", zoomButtons_);
    bind.Parts("languagePopup/languages", languages_);
    bind.Value("plainZoom", normalZoomSprite_);
    bind.Value("chosenZoom", selectedZoomSprite_);
    bind.On("Zoom", this, &GamePanel::SelectZoom);
    bind.On("AskLanguage", this, &GamePanel::OpenLanguagePopup);
    bind.On("ApplyLanguage", this, &GamePanel::ApplyLanguage);
    bind.On("AskHelp", [this](const HandlerValue&) { popups_.Open(InnerPopups::HelpDesk); });
    BindTap(bind, "SaveNow", [this] { SaveNow(); });
    // The index is captured by value, since each handler outlives the loop.
    for (size_t i = 0; i < volumeSliders_.size(); ++i)
        volumeSliders_[i]->onChange = [i](float level) { Mixer::SetLevel(static_cast<Volume>(i), level); };
    // Choosing a language turns another row off. The test keeps that row from sounding too.
    for (Toggle* language : languages_)
        language->onChange = [](bool on) {
            if (on) ButtonSound::Play();
        };
}

void GamePanel::AddSwitches() {
    // The handler keeps a reference to the table's own row, not to a copy, so it stays valid after
    // the loop.
    for (const SwitchRow& row : SwitchTable) {
        Object* object = ScreenFile::MakeFromTemplate("SwitchRow", switchList_);
        object->Rename(row.saveKey);
        PartOf<Label>(*object, "label").SetKey(row.textKey);
        switches_.push_back(object->Get<Toggle>());
        switches_.back()->onChange = [&row](bool on) {
            Preferences::Set(row.id, on);
            // Comes after Preferences::Set, because ApplySwitches reads the saved values again.
            ApplySwitches();
            ButtonSound::Play();
        };
    }
}

void GamePanel::Draw() {
    // The rows are made at the first Draw and reused afterwards. A second call of AddSwitches
    // would append duplicates and break the match with SwitchTable.
    if (switches_.empty()) AddSwitches();
    for (size_t i = 0; i < switches_.size(); ++i)
        switches_[i]->Set(Preferences::IsOn(SwitchTable[i].id), false);
    for (size_t i = 0; i < volumeSliders_.size(); ++i)
        volumeSliders_[i]->Set(Mixer::Level(static_cast<Volume>(i)), false);
    for (size_t i = 0; i < zoomButtons_.size(); ++i) {
        // The first button shows the field from farthest away, which is the camera's last zoom level.
        const bool selected = int(zoomButtons_.size() - 1 - i) == BattleCamera::Zoom();
        zoomButtons_[i]->MainFace().normalSprite = selected ? selectedZoomSprite_ : normalZoomSprite_;
        zoomButtons_[i]->Refresh();
    }
}

void GamePanel::SelectZoom(int level) {
    if (BattleCamera::SelectZoom(level) < 0) return;  // The camera is still gliding.
    ButtonSound::Play();
    // Draws all the buttons again, because the one selected before must lose its sprite too.
    Draw();
}

void GamePanel::OpenLanguagePopup() {
    // For a language that isn't listed, the search ends at index 4, and 4 % 4 gives 0, the first
    // row.
    const auto saved = std::ranges::find(ListedLanguages, Language::Saved()) - std::begin(ListedLanguages);
    // An unknown language is shown as English.
    languages_[size_t(saved) % std::size(ListedLanguages)]->Set(true, false);
    popups_.Open(InnerPopups::Languages);
}

// Needn't load anything, because the texts of all languages were loaded at the start.
void GamePanel::ApplyLanguage() {
    // The position of the row that is on is also the position of its language in the list.
    const eLanguage selected =
        ListedLanguages[std::ranges::find_if(languages_, &Toggle::IsOn) - languages_.begin()];
    if (selected == Language::Saved()) return;
    Language::ApplyAndSave(selected);
    popups_.Close();
}

void GamePanel::SaveNow() {
    // The message is handed over as the step after the save instead of being opened here.
    SaveService::RunAfterSave(AfterSave::Setting, [] { MessagePopup::OpenByKey("msg_saved"); });
}
