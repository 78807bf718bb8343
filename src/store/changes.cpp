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
int reporting = 0;  // nested reports; listeners that leave meanwhile only lose their id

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

ListenerGuard Changes::Listen(Change what, std::function<void(int)> call) {
    listeners.push_back({++lastId, what, std::move(call)});
    return ListenerGuard(lastId);
}

void Changes::Report(Change what, int value) {
    reporting++;
    // Listeners that join during a report hear the next one. The list may move, so each call is made on a
    // copy.
    for (size_t i = 0, count = listeners.size(); i < count; i++)
        if (listeners[i].id != 0 && listeners[i].what == what) {
            const auto call = listeners[i].call;
            call(value);
        }
    reporting--;
    if (reporting == 0) Sweep();
}
