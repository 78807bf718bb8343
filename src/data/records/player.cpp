#include "data/records/player.h"

#include "engine/base/random.h"
#include "engine/base/text.h"

void cPlayData::AfterRead() {
    if (curStage < 1) curStage = 101;
}

cPlayData cPlayData::New() {
    cPlayData player;
    player.userCode = Text::Format("{0:X}", GameRandom().IntInclusive(0, 9999999));
    player.playerName = Text::Format("BWK{0:X}", GameRandom().IntInclusive(0, 65535));
    return player;
}

std::vector<cPlayPreset> cPlayPreset::BuiltIn() {
    std::vector<cPlayPreset> presets;
    // There are six sets of each kind, but only three of awakening abilities.
    for (int i = 0; i < PresetCount; i++) presets.push_back({"empty", i, i, i, i % 3});
    return presets;
}
