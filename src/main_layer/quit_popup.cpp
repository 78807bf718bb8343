/*
 * Asks for confirmation with a localized message and passes Quit::AfterServerSave as the answer to
 * yes. Without a QuitPopup in PopupLayer, nothing happens.
 */
#include "main_layer/quit_popup.h"

#include "core/localization_text.h"
#include "engine/ui/screen_file.h"
#include "session/quit.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(QuitPopup)

void QuitPopup::Open() {
    if (auto* popup = PopupLayer::Find<QuitPopup>())
        popup->Show({.message = LocalizationText::GetText("msg_exit"), .yes = Quit::AfterServerSave},
                    {"all_confirm", "all_quit", "all_cancel"});
}
