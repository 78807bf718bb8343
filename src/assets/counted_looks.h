#pragma once

#include <functional>
#include <unordered_map>
#include <utility>
#include <vector>

// What heroes wear, loaded once an id however many screens show it, and let go when the last one has released
// it. A load always completes; where there is no such look, with an empty one.
template <class Look>
class CountedLooks {
public:
    using Done = std::function<void(const Look&)>;
    using Ask = void (*)(int id, Done done);

    explicit CountedLooks(Ask ask) : ask_(ask) {}

    // One hold on the look; `done` gets it at once when it is there already.
    void Load(int id, Done done) {
        if (id < 0) return;
        auto [found, isNew] = entries_.try_emplace(id);
        Entry& entry = found->second;
        if (!entry.loading) {
            ++entry.holds;
            const Look look = entry.look;  // `done` may release it
            done(look);
            return;
        }
        entry.waiting.push_back(std::move(done));
        if (isNew) ask_(id, [this, id](const Look& look) { Arrive(id, look); });
    }
    // Without a hold, and only when it is there.
    void LoadSoon(int id, const Done& done) const {
        const auto found = entries_.find(id);
        if (found == entries_.end() || found->second.loading) return;
        const Look look = found->second.look;
        done(look);
    }
    void Add(int id) {
        if (const auto found = entries_.find(id); found != entries_.end()) ++found->second.holds;
    }
    void Release(int id) {
        const auto found = entries_.find(id);
        if (found == entries_.end()) return;
        if (--found->second.holds <= 0 && !found->second.loading) entries_.erase(found);
    }
    int Holds(int id) const {
        const auto found = entries_.find(id);
        return found == entries_.end() ? 0 : found->second.holds;
    }
    void Clear() { entries_.clear(); }

private:
    struct Entry {
        bool loading = true;
        int holds = 0;
        Look look{};
        std::vector<Done> waiting;
    };

    void Arrive(int id, const Look& look) {
        const auto found = entries_.find(id);
        if (found == entries_.end()) return;
        Entry& entry = found->second;
        entry.look = look;
        entry.loading = false;
        const auto waiting = std::exchange(entry.waiting, {});
        entry.holds += static_cast<int>(waiting.size());
        for (auto done = waiting.rbegin(); done != waiting.rend(); ++done) (*done)(look);
    }

    Ask ask_;
    std::unordered_map<int, Entry> entries_;
};
