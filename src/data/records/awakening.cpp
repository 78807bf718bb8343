#include "data/records/awakening.h"

#include "data/records/save_files.h"

void cAwakenData::Save() const {
    SaveFiles::Save(PrefsKey, *this, SaveFiles::awaken);
}

cAwakenData cAwakenData::Load(const cAwakenData& missing) {
    return SaveFiles::LoadOrSave(PrefsKey, missing, SaveFiles::awaken);
}

std::vector<dAwakenReward> dAwakenReward::LocalDatas() {
    std::vector<dAwakenReward> rows;
    for (int i = 0; i < 10; i++) rows.push_back({i * 1000000, i * 100});
    return rows;
}
