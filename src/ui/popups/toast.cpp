/*
 * Shows short messages on toasts that the popup layer already holds. Each stays for a while, fades
 * out and closes.
 */
#include "ui/popups/toast.h"

#include "core/localization_text.h"
#include "engine/scene/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(Toast)

void Toast::Open(std::string message, float seconds, Position position) {
    const std::vector<Toast*> toasts = PopupLayer::AllOf<Toast>();
    if (toasts.empty()) return;
    // With only one toast, Bottom (2) is not below the size 1, so the first toast is used.
    Toast* toast = toasts[size_t(position) < toasts.size() ? position : Top];
    toast->Show({.message = std::move(message)}, {});
    Tween::KillAll(toast->object);
    Tween::Fade(toast->object, 0, 0.3f).StartFrom(1).SetDelay(seconds).UseRealTime().OnDone([toast] {
        toast->Close();
    });
    // The fade that KillAll stopped may have left the group half transparent, so the new message
    // starts opaque.
    toast->object->Get<Group>()->alpha = 1;
}

void Toast::OpenByKey(const char* key) {
    Open(LocalizationText::GetText(key));
}

void Toast::CloseAll() {
    for (Toast* toast : PopupLayer::AllOf<Toast>()) toast->Close();
}
