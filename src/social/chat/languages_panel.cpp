/*
 * Connects each switch to the language at the same index and shows the saved settings on the
 * switches.
 */
#include "social/chat/languages_panel.h"

#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "social/chat/world_chat.h"
#include "ui/kit/widgets/button_sound.h"

namespace {

// The languages in the order of the switches.
constexpr eLanguage ListedLanguages[] = {eLanguage::English, eLanguage::Korean, eLanguage::Japanese,
                                         eLanguage::ChineseTraditional};

}  // namespace

void LanguagesPanel::Bind(Binder& bind) {
    bind.Parts("sheet/languages/switches", switches_);
    // The index also reads ListedLanguages, so the layout may have at most four switches, in the
    // same order.
    for (size_t i = 0; i < switches_.size(); ++i)
        switches_[i]->onChange = [language = ListedLanguages[i]](bool on) {
            ButtonSound::Play();
            ChatFilter::SetLanguageShown(language, on);
            // The setting alone changes no list. ApplyFilter rebuilds the shown messages and
            // raises the revision, which makes ChatScreen redraw.
            WorldChat::Current()->ApplyFilter();
        };
}

void LanguagesPanel::Draw() {
    for (size_t i = 0; i < switches_.size(); ++i) {
        switches_[i]->Set(ChatFilter::IsLanguageShown(ListedLanguages[i]), false);
        switches_[i]->SetEnabled(!ChatFilter::IsPlayersLanguage(ListedLanguages[i]));
    }
}
