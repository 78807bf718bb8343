/*
 * Picks, stores and switches the language of the game's texts. The choice is kept as a number in
 * the device file; the device's own language only fills it in while nothing is stored.
 */
#include "session/language.h"

#include "core/global.h"
#include "core/localization_text.h"
#include "engine/base/save_store.h"
#include "engine/draw/font_book.h"
#include "engine/ui/graphics.h"
#include "platform/device.h"
#include "ui/kit/game_listener.h"

static void Save(eLanguage language) {
    Saves().Save(Global::LanguageKey, int(language), Global::DeviceFile);
}

eLanguage Language::OfDevice() {
    // The beginnings of the device's language codes.
    constexpr std::pair<std::string_view, eLanguage> codes[] = {
        {"ja", eLanguage::Japanese},
        {"ko", eLanguage::Korean},
        {"zh_TW", eLanguage::ChineseTraditional},
        {"zh_HK", eLanguage::ChineseTraditional},
        {"zh_MO", eLanguage::ChineseTraditional},
    };
    const std::string device = Service<Device>::Get().Language();
    // Compares beginnings, so "ja_JP" gives Japanese, while "zh_CN" fits none of the entries and
    // falls through to English.
    for (const auto& [start, language] : codes)
        if (device.starts_with(start)) return language;
    return eLanguage::English;
}

eLanguage Language::Saved() {
    // Once this is stored, a later change of the device's language doesn't switch the game.
    if (!Saves().HasKey(Global::LanguageKey, Global::DeviceFile)) Save(OfDevice());
    return static_cast<eLanguage>(Saves().Load(Global::LanguageKey, -1, Global::DeviceFile));
}

void Language::Apply(eLanguage language) {
    const std::string_view code = LocalizationText::LanguageCode(int(language));
    // Texts and fonts are switched first, so that the labels and listeners below find the new
    // language.
    LocalizationText::SetLanguage(code);
    FontBook::Get().SetLanguage(code);
    Label::RefreshAll();
    GameListener::NotifyAll(&GameListener::LanguageChanged);
}

void Language::ApplyAndSave(eLanguage language) {
    Save(language);
    Apply(language);
}
