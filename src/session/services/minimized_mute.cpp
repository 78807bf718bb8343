/*
 * Uses the hold itself as the memory of the last state, so silence is taken once.
 */
#include "session/services/minimized_mute.h"

#include "engine/game_window.h"

void MinimizedMute::Frame() {
    const bool silent = GameWindow::IsMinimized();
    if (silent == bool(mute_)) return;
    if (silent)
        mute_ = Mixer::SilenceAll();
    else
        mute_.Release();
}
