#include "store/changes.h"

#include <utility>
#include <vector>

namespace {

struct Listener {
    int id;
    Change what;
    std::function<void(int)> call;
};
std::vector<Listener> listeners;
int lastId = 0;
int reporting = 0;  // Above 0 while listeners are called. Listeners that stop meanwhile only lose their id.

void Sweep() {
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
    if (reporting == 0) Sweep();
}

ListenerGuard Changes::Listen(Change change, std::function<void(int)> callback) {
    listeners.push_back({++lastId, change, std::move(callback)});
    return ListenerGuard(lastId);
}

void Changes::Report(Change change, int value) {
    reporting++;
    // Listeners that are added during a report aren't called before the next one. A callback may add a
    // listener and so move the list, so a copy is called.
    for (size_t i = 0, count = listeners.size(); i < count; i++)
        if (listeners[i].id != 0 && listeners[i].what == change) {
            const auto callback = listeners[i].call;
            callback(value);
        }
    reporting--;
    if (reporting == 0) Sweep();
}
