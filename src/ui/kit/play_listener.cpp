/*
 * Keeps all living listeners in one list, which the constructor and destructor maintain, and calls
 * an event on each.
 */
#include "ui/kit/play_listener.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<PlayListener*> listeners;

}  // namespace

PlayListener::PlayListener() {
    listeners.push_back(this);
}

PlayListener::~PlayListener() {
    std::erase(listeners, this);
}

// Walks a copy: a listener made meanwhile isn't told, and one destroyed before its turn is
// skipped.
void PlayListener::TellAll(void (PlayListener::*event)()) {
    // A call may create or destroy listeners.
    for (PlayListener* listener : std::vector(listeners))
        if (std::ranges::find(listeners, listener) != listeners.end()) (listener->*event)();
}
