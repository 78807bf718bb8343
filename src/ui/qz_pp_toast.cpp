/*
 * Shows a message that fades out after the given seconds and then closes its popup.
 */
#include "ui/qz_pp_toast.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(QZPpToast)

void QZPpToast::Bind(Binder& bind) {
    bind.Part("txtMsg", txtMsg);
}

void QZPpToast::Open(std::string message, float seconds) {
    Say(txtMsg, std::move(message), nullptr);
    QZPopup::Open();
    // The fade of an earlier message would otherwise go on and close the popup under the new one.
    Tween::KillAll(object);
    Tween::Fade(object, 0, 0.3f).From(1).After(seconds).OnRealTime().OnDone([this] { Close(); });
    object->Get<Group>()->alpha = 1;
}
