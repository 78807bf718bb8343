/*
 * Each click asks the window for its current state and sets the opposite, so no copy can get out
 * of step.
 */
#include "settings/full_screen_button.h"

#include "engine/game_window.h"
#include "engine/scene/object.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(FullScreenButton)

void FullScreenButton::Created() {
    object->Get<Button>()->onClick = [] {
        ButtonSound::Play();
        GameWindow::SetFullScreen(!GameWindow::IsFullScreen());
    };
}
