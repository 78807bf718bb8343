#include "core/global.h"

#include <cstdint>

#include "data/records/goods.h"
#include "engine/base/text.h"

std::string Global::AppVersion() {
    return AppVersionBuild() + std::to_string(SubVersion) + ServerType + Platform;
}

std::string Global::AppVersionBuild() {
    return Text::Format("{0}.{1}.{2}", MajorVersion, MinorVersion, DetailVersion);
}

void Global::ChooseServerFiles(int n) {
    SaveFiles::SetServer(n);
}

float Global::HeldPause(int n) {
    if (n < 2) return 0.2f;
    if (n < 4) return 0.15f;
    return n <= 5 ? 0.1f : 0.06f;
}

int Global::IntPow(int value, unsigned pow) {
    uint32_t result = 1;
    for (auto base = static_cast<uint32_t>(value); pow != 0; pow >>= 1, base *= base)
        if (pow & 1) result *= base;
    return static_cast<int>(result);
}

std::set<int> Global::GetRarityList(int mask) {
    std::set<int> rarities;
    for (int rarity = cGoods::RD; rarity <= cGoods::RMax; rarity++)
        if (mask >> (rarity - 1) & 1) rarities.insert(rarity);
    return rarities;
}
