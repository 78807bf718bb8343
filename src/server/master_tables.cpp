/*
 * Fills master tables from the records' own built-in data and keeps them in two forms, as records
 * and as JSON text.
 */
#include "server/master_tables.h"

#include "engine/base/json.h"

std::optional<MasterTables> MasterTables::Load(const std::string&, std::string&) {
    MasterTables tables;
    nSystemData& data = tables.data_;
    data.constData = dConst();
    data.sysArea = dArea::LocalDatas();
    data.sysMonster = dMonster::LocalDatas();
    data.sysBackground = dBg::LocalBg();
    data.sysCharEnhanceGold = dCharStat::LocalStats();
    data.sysCharEnhancePoint = dCharStat::LocalLvPoints();
    data.sysGearWeapon = dGear::LocalDatas();
    // Written last, since the text lacks whatever is filled in later.
    tables.text_ = Json::Write(data);
    return tables;
}
