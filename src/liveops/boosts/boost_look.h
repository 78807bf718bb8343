#pragma once

#include <array>

// How each boost is shown, by its place in BoostRules::All.
struct BoostLook {
    const char *title, *effect;  // keys of texts
    const char *ground, *picture;
    const char* icon;  // on the main layer
};

inline constexpr std::array<BoostLook, 3> BoostLooks{{
    {"adbuff_atk_buff", "adbuff_atk_buff_per", "ui/cardRed", "large/attack", "atlasEnhanceIcon/1"},
    {"adbuff_gold_buff", "adbuff_gold_buff_per", "ui/cardOrange", "large/coins", "goodsicon/1000100"},
    {"adbuff_exp_buff", "adbuff_exp_buff_per", "ui/cardGreen", "large/exp", "goodsicon/1000101"},
}};
