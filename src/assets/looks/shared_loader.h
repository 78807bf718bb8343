#pragma once

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

// Loads each thing only once, however many figures wear it, and unloads it with its last user. Every load
// completes; if the thing doesn't exist, the result is empty.
template <class Thing>
class SharedLoader {
    struct Entry;

public:
    using Callback = std::function<void(const Thing&)>;
    using LoadFunction = void (*)(int id, Callback done);

    // Keeps one thing loaded. If the guard is destroyed before the load completes, the callback isn't called.
    class [[nodiscard]] Guard {
        friend SharedLoader;
        std::shared_ptr<Entry> entry_;
        std::shared_ptr<Callback> callback_;

    public:
        Guard() = default;
        Guard(Guard&&) = default;
        Guard& operator=(Guard&&) = default;
        bool IsLoading() const { return entry_ && entry_->loading; }
        long UserCount() const { return entry_.use_count(); }  // Returns 0 if this is empty.
    };

    explicit SharedLoader(LoadFunction load) : load_(load) {}

    // Calls `done` at once if the thing is already loaded.
    Guard Load(int id, Callback done) {
        Guard guard;
        guard.entry_ = entries_[id].lock();
        const bool isNew = !guard.entry_;
        if (isNew) entries_[id] = guard.entry_ = std::make_shared<Entry>();
        if (!guard.entry_->loading) {
            done(guard.entry_->thing);
            return guard;
        }
        guard.callback_ = std::make_shared<Callback>(std::move(done));
        guard.entry_->waiting.push_back(guard.callback_);
        if (isNew)
            load_(id, [entry = std::weak_ptr(guard.entry_)](const Thing& thing) {
                HandleLoaded(entry.lock(), thing);
            });
        return guard;
    }

private:
    struct Entry {
        bool loading = true;
        Thing thing{};
        std::vector<std::weak_ptr<Callback>> waiting;
    };

    static void HandleLoaded(const std::shared_ptr<Entry>& entry, const Thing& thing) {
        if (!entry) return;
        entry->thing = thing;
        entry->loading = false;
        for (const auto& waiting : std::exchange(entry->waiting, {}))
            if (const auto done = waiting.lock()) (*done)(thing);
    }

    LoadFunction load_;
    std::map<int, std::weak_ptr<Entry>> entries_;
};
