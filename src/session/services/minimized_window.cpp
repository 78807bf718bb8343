/*
 * Compares the window with the hold each frame and takes or releases it on a change.
 */
#include "session/services/minimized_window.h"

#include "engine/game_window.h"

void MinimizedWindow::Frame() {
    const bool silent = GameWindow::Minimized();
    if (silent == bool(mute_)) return;
    if (silent)
        mute_ = Mixer::SilenceAll();
    else
        mute_.Release();
}
