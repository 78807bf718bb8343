#pragma once

#include <array>

// The texts and pictures of each boost, in the order of BoostRules::Boosts.
struct BoostLook {
    const char *title, *effect;  // Text keys.
    const char *background, *picture;
    const char* icon;  // The picture on the main layer.
};

inline constexpr std::array<BoostLook, 3> BoostLooks{{
    {"adbuff_atk_buff", "adbuff_atk_buff_per", "ui/cardRed", "large/attack", "atlasEnhanceIcon/1"},
    {"adbuff_gold_buff", "adbuff_gold_buff_per", "ui/cardOrange", "large/coins", "goodsicon/1000100"},
    {"adbuff_exp_buff", "adbuff_exp_buff_per", "ui/cardGreen", "large/exp", "goodsicon/1000101"},
}};
