#include "data/records/currencies.h"

#include "data/records/save_files.h"
#include "engine/base/clock.h"

void cGoodsData::Save() {
    lastTime = Clock::UtcNow();
    SaveFiles::Save(PrefsKey, *this, SaveFiles::goods);
}

void cGoodsData::SaveUsed() {
    lastTime = Clock::UtcNow();
    SaveFiles::Save(PrefsKey, *this, SaveFiles::goodsUsed);
}

cGoodsData cGoodsData::Load() {
    return SaveFiles::LoadOrSave(PrefsKey, cGoodsData(), SaveFiles::goods);
}

cGoodsData cGoodsData::LoadUsed() {
    return SaveFiles::LoadOrSave(PrefsKey, cGoodsData(), SaveFiles::goodsUsed);
}
