/*
 * Acts only when the window's state changes; whether mute_ has a value records that state.
 */
#include "session/services/minimised_window.h"

#include "engine/game_window.h"

void MinimisedWindow::Frame() {
    const bool silent = GameWindow::Minimised();
    if (silent == mute_.has_value()) return;
    if (silent)
        mute_ = Mixer::SilenceAll();
    else
        mute_.reset();
}
