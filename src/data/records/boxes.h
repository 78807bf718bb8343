#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/goods.h"

// A kind of box.
struct dBox {
    int id = 0;
    int boxType = 0;  // 1 if the player selects one of the rewards.
    int rarity = 0;
    int grade = 0;
    std::string path;  // The name of the icon.
    std::vector<nReward> rewards;
    int goldClears = 0;  // The box also has the gold of this many wins of the player's highest stage.
    FIELDS(id, boxType, rarity, grade, path, rewards, goldClears)

    static std::vector<dBox> BuiltIn();
};

// A reward that the player can select from a box. The request to open the box has the reward's id in `cond`.
struct nBoxRew : nReward {
    int id = 0;
    FIELDS_AFTER(nReward, id)
};

// The player's boxes, sorted by id. Requests and answers contain them as a list.
struct cBoxData {
    cBoxData() = default;
    explicit cBoxData(const std::vector<nIdCnt>& boxes);
    std::vector<nIdCnt> GetPlayData() const;

    OrderedMap<int, int> counts;  // Id -> count
    FIELDS((counts, "dicBoxCount"))
    void AfterRead();

    static constexpr const char* PrefsKey = "PlayBox";
};
