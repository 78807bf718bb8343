#pragma once

#include <algorithm>
#include <vector>

// The skills that a hero is going to use, each at most once. The last one added is used first.
class SkillQueue {
public:
    SkillQueue() { ids_.reserve(16); }

    void Push(int id) {
        std::erase(ids_, id);
        ids_.push_back(id);
    }
    void Pop() { ids_.pop_back(); }
    void Clear() { ids_.clear(); }

    bool Empty() const { return ids_.empty(); }
    int Next() const { return ids_.back(); }
    bool Has(int id) const { return std::ranges::find(ids_, id) != ids_.end(); }

private:
    std::vector<int> ids_;
};
