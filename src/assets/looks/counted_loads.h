#pragma once

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

// Loads each thing only once, however many figures wear it, and unloads it with its last user. Every load
// completes; if the thing doesn't exist, the result is empty.
template <class Thing>
class CountedLoads {
    struct Entry;

public:
    using Done = std::function<void(const Thing&)>;
    using Ask = void (*)(int id, Done done);

    // Keeps one thing loaded. If it is destroyed before the load completes, its callback isn't called.
    class [[nodiscard]] Guard {
        friend CountedLoads;
        std::shared_ptr<Entry> entry_;
        std::shared_ptr<Done> done_;

    public:
        Guard() = default;
        Guard(Guard&&) = default;
        Guard& operator=(Guard&&) = default;
        bool Loading() const { return entry_ && entry_->loading; }
        long Wearers() const { return entry_.use_count(); }  // Returns 0 if this is empty.
    };

    explicit CountedLoads(Ask ask) : ask_(ask) {}

    // Calls `done` at once if the thing is already loaded.
    Guard Load(int id, Done done) {
        Guard guard;
        guard.entry_ = entries_[id].lock();
        const bool isNew = !guard.entry_;
        if (isNew) entries_[id] = guard.entry_ = std::make_shared<Entry>();
        if (!guard.entry_->loading) {
            done(guard.entry_->thing);
            return guard;
        }
        guard.done_ = std::make_shared<Done>(std::move(done));
        guard.entry_->waiting.push_back(guard.done_);
        if (isNew)
            ask_(id,
                 [entry = std::weak_ptr(guard.entry_)](const Thing& thing) { Arrive(entry.lock(), thing); });
        return guard;
    }

private:
    struct Entry {
        bool loading = true;
        Thing thing{};
        std::vector<std::weak_ptr<Done>> waiting;
    };

    static void Arrive(const std::shared_ptr<Entry>& entry, const Thing& thing) {
        if (!entry) return;
        entry->thing = thing;
        entry->loading = false;
        for (const auto& waiting : std::exchange(entry->waiting, {}))
            if (const auto done = waiting.lock()) (*done)(thing);
    }

    Ask ask_;
    std::map<int, std::weak_ptr<Entry>> entries_;
};
