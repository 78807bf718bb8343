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
    if (deaf_ > 0) {
        deaf_ -= Time::Unscaled();
    } else if (Input::BackPressed() && !InputCover::IsOn() && !Fade::IsOn()) {
        deaf_ = 0.15f;
        if (Views::Back() == 0) Hud::Leave();
    }
}
