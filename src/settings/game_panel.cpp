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

// In the order of the popup's rows.
constexpr eLanguage Tongues[] = {eLanguage::English, eLanguage::Korean, eLanguage::Japanese,
                                 eLanguage::ChineseTraditional};

// Applies the switches whose state is copied elsewhere.
void ApplySwitches() {
    BattleSwitches::ShowDamageNumbers(Preferences::On(Switch::DamageNumbers));
    BattleSwitches::ShowSkillEffects(Preferences::On(Switch::SkillEffects));
    FrameRate::Apply();
}

}  // namespace

void GamePanel::Bind(Binder& bind) {
    bind.Parts("sheet/game/left/volumes", volumes_);
    bind.Part("sheet/game/switches/content", switchList_);
    bind.Parts("stage/foot", zooms_);
    bind.Parts("languagePopup/languages", languages_);
    bind.Value("plainZoom", plainZoom_);
    bind.Value("chosenZoom", chosenZoom_);
    bind.On("Zoom", this, &GamePanel::Zoom);
    bind.On("AskLanguage", this, &GamePanel::AskLanguage);
    bind.On("ApplyLanguage", this, &GamePanel::ApplyLanguage);
    bind.On("AskHelp", [this](const HandlerValue&) { popups_.Open(InnerPopups::HelpDesk); });
    OnTap(bind, "SaveNow", [this] { SaveNow(); });
    for (size_t i = 0; i < volumes_.size(); ++i)
        volumes_[i]->onChange = [i](float level) { Mixer::SetLevel(static_cast<Volume>(i), level); };
    for (Toggle* language : languages_)
        language->onChange = [](bool on) {
            if (on) ButtonSound::Play();
        };
}

void GamePanel::AddSwitches() {
    for (const SwitchRow& row : SwitchTable) {
        Object* object = ScreenFile::Make("SwitchRow", switchList_);
        object->Rename(row.saveKey);
        PartOf<Label>(*object, "label").SetKey(row.textKey);
        switches_.push_back(object->Get<Toggle>());
        switches_.back()->onChange = [&row](bool on) {
            Preferences::Set(row.id, on);
            ApplySwitches();
            ButtonSound::Play();
        };
    }
}

void GamePanel::Draw() {
    if (switches_.empty()) AddSwitches();
    for (size_t i = 0; i < switches_.size(); ++i)
        switches_[i]->Set(Preferences::On(SwitchTable[i].id), false);
    for (size_t i = 0; i < volumes_.size(); ++i)
        volumes_[i]->Set(Mixer::Level(static_cast<Volume>(i)), false);
    for (size_t i = 0; i < zooms_.size(); ++i) {
        const bool selected = int(zooms_.size() - 1 - i) == BattleCamera::Zoom();
        zooms_[i]->OwnFace().normalSprite = selected ? chosenZoom_ : plainZoom_;
        zooms_[i]->Refresh();
    }
}

void GamePanel::Zoom(int step) {
    if (BattleCamera::SelectZoom(step) < 0) return;
    ButtonSound::Play();
    Draw();
}

void GamePanel::AskLanguage() {
    const auto saved = std::ranges::find(Tongues, Language::Saved()) - std::begin(Tongues);
    // An unknown language is shown as English.
    languages_[size_t(saved) % std::size(Tongues)]->Set(true, false);
    popups_.Open(InnerPopups::Languages);
}

// The texts of all languages were loaded at the start.
void GamePanel::ApplyLanguage() {
    const eLanguage selected = Tongues[std::ranges::find_if(languages_, &Toggle::On) - languages_.begin()];
    if (selected != Language::Saved()) Language::Choose(selected);
    popups_.Close();
}

void GamePanel::SaveNow() {
    SaveService::Then(AfterSave::Setting, [] { MessagePopup::Say("msg_saved"); });
}
