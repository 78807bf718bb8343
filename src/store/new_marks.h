#pragma once

#include <algorithm>
#include <vector>

// What was gained since its screen last showed it. Lives in memory only.
class NewMarks {
public:
    bool Any() const { return !ids_.empty(); }
    bool Has(int id) const { return std::find(ids_.begin(), ids_.end(), id) != ids_.end(); }
    void Add(int id) {
        if (!Has(id)) ids_.push_back(id);
    }
    bool Remove(int id) { return std::erase(ids_, id) > 0; }
    template <class Gone>
    void RemoveIf(Gone gone) {
        std::erase_if(ids_, gone);
    }
    void Clear() { ids_.clear(); }

private:
    std::vector<int> ids_;
};
