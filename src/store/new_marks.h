#pragma once

#include <algorithm>
#include <vector>

// The ids of items that are marked as new, because the player hasn't looked at them yet. The marks aren't
// saved.
class NewMarks {
public:
    bool HasAny() const { return !ids_.empty(); }
    bool Has(int id) const { return std::find(ids_.begin(), ids_.end(), id) != ids_.end(); }
    void Add(int id) {
        if (!Has(id)) ids_.push_back(id);
    }
    bool Remove(int id) { return std::erase(ids_, id) > 0; }
    template <class Condition>
    void RemoveIf(Condition condition) {
        std::erase_if(ids_, condition);
    }
    void Clear() { ids_.clear(); }

private:
    std::vector<int> ids_;
};
