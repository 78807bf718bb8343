#pragma once

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

// Things that are loaded once an id however many figures wear them, and let go with their last hold. A load
// always completes; where there is no such thing, with an empty one.
template <class Thing>
class CountedLoads {
    struct Entry;

public:
    using Done = std::function<void(const Thing&)>;
    using Ask = void (*)(int id, Done done);

    // Keeps one thing loaded. Once it is gone, a load that is still under way tells it nothing.
    class [[nodiscard]] Hold {
        friend CountedLoads;
        std::shared_ptr<Entry> entry_;
        std::shared_ptr<Done> done_;

    public:
        Hold() = default;
        Hold(Hold&&) = default;
        Hold& operator=(Hold&&) = default;
        bool Loading() const { return entry_ && entry_->loading; }
        long Wearers() const { return entry_.use_count(); }  // how many hold it; 0 for an empty hold
    };

    explicit CountedLoads(Ask ask) : ask_(ask) {}

    // `done` gets the thing at once when it is there already.
    Hold Load(int id, Done done) {
        Hold hold;
        hold.entry_ = entries_[id].lock();
        const bool isNew = !hold.entry_;
        if (isNew) entries_[id] = hold.entry_ = std::make_shared<Entry>();
        if (!hold.entry_->loading) {
            done(hold.entry_->thing);
            return hold;
        }
        hold.done_ = std::make_shared<Done>(std::move(done));
        hold.entry_->waiting.push_back(hold.done_);
        if (isNew)
            ask_(id,
                 [entry = std::weak_ptr(hold.entry_)](const Thing& thing) { Arrive(entry.lock(), thing); });
        return hold;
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
