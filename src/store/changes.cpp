#include "store/changes.h"

#include <utility>
#include <vector>

namespace {

struct Listener {
    int id;
    Change change;
    std::function<void(int)> callback;
};
std::vector<Listener> listeners;
int lastId = 0;
int reportDepth = 0;  // Above 0 while listeners are called. Listeners that stop meanwhile only lose their id.

void RemoveStoppedListeners() {
    std::erase_if(listeners, [](auto& listener) { return listener.id == 0; });
}

}  // namespace

ListenerGuard& ListenerGuard::operator=(ListenerGuard&& other) noexcept {
    std::swap(id_, other.id_);
    return *this;
}

void ListenerGuard::Stop() {
    if (id_ == 0) return;
    for (auto& listener : listeners)
        if (listener.id == id_) listener.id = 0;
    id_ = 0;
    if (reportDepth == 0) RemoveStoppedListeners();
}

ListenerGuard Changes::Listen(Change change, std::function<void(int)> callback) {
    listeners.push_back({++lastId, change, std::move(callback)});
    return ListenerGuard(lastId);
}

void Changes::Report(Change change, int value) {
    reportDepth++;
    // Listeners that are added during a report aren't called before the next one. A callback may add a
    // listener and so move the list, so a copy is called.
    for (size_t i = 0, count = listeners.size(); i < count; i++)
        if (listeners[i].id != 0 && listeners[i].change == change) {
            const auto callback = listeners[i].callback;
            callback(value);
        }
    reportDepth--;
    if (reportDepth == 0) RemoveStoppedListeners();
}
