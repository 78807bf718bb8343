#pragma once

#include <vector>

#include "data/records/goods.h"
#include "data/records/shapes.h"

// A kind of box.
struct dBox {
    int id = 0;
    int boxType = 0;  // 1: the player picks one of its rewards; others are opened directly
    int rarity = 0;
    int grade = 0;
    std::string path;  // icon name
    std::vector<nReward> rewards;
    int goldClears = 0;  // it also holds the gold of this many clears of the player's best stage
    FIELDS(id, boxType, rarity, grade, path, rewards, goldClears)

    static std::vector<dBox> BuiltIn();
};

// One choice of a selection box. Its id goes back as `cond` of the opening request.
struct nBoxRew : nReward {
    int id = 0;
    FIELDS_AFTER(nReward, id)
};

// The boxes that the player holds, in the order of their ids. Requests and answers carry them as a list.
struct cBoxData {
    cBoxData() = default;
    explicit cBoxData(const std::vector<nIdCnt>& boxes);
    std::vector<nIdCnt> GetPlayData() const;

    OrderedMap<int, int> counts;  // id -> count
    FIELDS((counts, "dicBoxCount"))
    void AfterRead();

    static constexpr const char* PrefsKey = "PlayBox";
};
