#include "ui/popups/toast.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(Toast)

void Toast::Bind(Binder& bind) {
    bind.Part("txtMsg", txtMsg);
}

void Toast::Open(std::string message, float seconds) {
    Say(txtMsg, std::move(message), nullptr);
    GamePopup::Open();
    Tween::KillAll(object);
    Tween::Fade(object, 0, 0.3f).From(1).After(seconds).OnRealTime().OnDone([this] { Close(); });
    object->Get<Group>()->alpha = 1;
}
