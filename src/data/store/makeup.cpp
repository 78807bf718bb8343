#include "data/store/makeup.h"

#include "data/store/changes.h"
#include "data/store/load_rows.h"
#include "data/store/rows.h"
#include "data/store/strength.h"

namespace DataHandler {

namespace {

// A row serves the levels up to its own `lv`. Levels beyond the table are served by the first row.
template <class Row>
size_t Band(const std::vector<Row>& rows, int level) {
    for (size_t i = 0; i < rows.size(); i++)
        if (rows[i].lv >= level) return i;
    return 0;
}

template <class Row>
int StartOf(const std::vector<Row>& rows, int level) {
    const size_t band = Band(rows, level);
    return band == 0 ? 0 : rows[band - 1].lv + 1;
}

}  // namespace

void LoadMakeup(std::vector<dMakeup> effects, std::vector<dMakeupEnhance> enhances) {
    KeepFilled(makeup.effects, effects);
    KeepFilled(makeup.prices, enhances);
}

void LoadMakeupPlay(std::optional<cMakeup> record) {
    if (!record) return;
    makeup.play = std::move(record);
    RefreshStrength();
    Changes::Report(Change::Looks);
}

const dMakeup& GetMakeupEffect(int level) {
    return RowOf(makeup.effects, static_cast<int>(Band(makeup.effects, level)), "makeup");
}

const dMakeupEnhance& GetMakeupEnhance(int level) {
    return RowOf(makeup.prices, static_cast<int>(Band(makeup.prices, level)), "makeup price");
}

int GetMakeupEffectMinLevel(int level) {
    return StartOf(makeup.effects, level);
}

int GetMakeupEnhanceMinLevel(int level) {
    return StartOf(makeup.prices, level);
}

int GetMakeupEffectValue(eEffectType type, int level, int start, const dMakeup& row) {
    if (level == 0) return 0;
    const int steps = level - start;
    switch (type) {
        case eEffectType::SkillDamage: return row.skillAtkBase + row.skillAtkInc * steps;
        case eEffectType::DefBase: return row.defBase + row.defInc * steps;
        case eEffectType::AtkBuff: return row.atkBase + row.atkInc * steps;
        case eEffectType::HpBuff: return row.hpBase + row.hpInc * steps;
        case eEffectType::NormalAtk: return row.normalAtkBase + row.normalAtkInc * steps;
        default: return 0;
    }
}

int GetMakeupMaxLevel() {
    return makeup.effects.empty() ? 0 : makeup.effects.back().lv;
}

int GetMakeupPrice(int kind, int level, int start, const dMakeupEnhance& row) {
    const int steps = level - start;
    switch (kind) {
        case 0: return row.resetPrice + row.resetPriceInc * steps;
        case 1: return row.openPrice + row.openPriceInc * steps;
        default: return row.price + row.priceInc * steps;
    }
}

}  // namespace DataHandler
