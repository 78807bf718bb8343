/*
 * Polls the back key every frame. A press closes one view through Views::Back(), and a result of 0
 * leads to the question about leaving.
 */
#include "main_layer/back_key.h"

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "ui/kit/effects/fade.h"
#include "ui/kit/input_cover.h"
#include "ui/screens/views.h"

REGISTER_COMPONENT(BackKey)

void BackKey::Frame() {
    if (ignoredSeconds_ > 0) {
        ignoredSeconds_ -= Time::RealDelta();
    } else if (Input::IsBackPressed() && !InputCover::IsOn() && !Fade::IsOn()) {
        // A press within the next 0.15 real seconds does nothing.
        ignoredSeconds_ = 0.15f;
        if (Views::Back() == 0) Hud::ConfirmLeave();
    }
}
