/*
 * Keeps a list of all living listeners, which they join and leave in their constructor and
 * destructor, and calls one chosen method on each of them.
 */
#include "ui/kit/game_listener.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<GameListener*> listeners;

}  // namespace

GameListener::GameListener() {
    listeners.push_back(this);
}

GameListener::~GameListener() {
    std::erase(listeners, this);
}

// Walks through a copy, so listeners created meanwhile wait for the next event, and looks each one
// up in the real list to skip those destroyed.
void GameListener::NotifyAll(void (GameListener::*event)()) {
    // A call may create or destroy listeners.
    for (GameListener* listener : std::vector(listeners))
        if (std::ranges::find(listeners, listener) != listeners.end()) (listener->*event)();
}
