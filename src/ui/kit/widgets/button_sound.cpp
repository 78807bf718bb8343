/*
 * Plays one fixed interface sound, for code through the static Play and for screen files through
 * the handler "Play".
 */
#include "ui/kit/widgets/button_sound.h"

#include "assets/sounds.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ButtonSound)

void ButtonSound::Bind(Binder& bind) {
    bind.On("Play", [](const HandlerValue&) { Play(); });
}

void ButtonSound::Play() {
    Sounds::PlayInterface(SoundName::ButtonPress);
}
