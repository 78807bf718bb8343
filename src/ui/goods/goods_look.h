#pragma once

#include <string>

class BigInt;
struct Color;

// How goods are framed: a table over their types, and the rank that the store knows of one.
struct GoodsRank {
    int rarity = 0, grade = 0;
    static GoodsRank Of(int type, int id);  // none where there is no such row
};

struct GoodsLook {
    static constexpr int Neutral = 9;

    int frame = Neutral;  // in the atlas of frames; 0: none
    int rarity = 0;       // its letter; 0: none
    int stars = 0;
    float iconScale = 1;
    bool bursts = false;  // a draw reveals it with a burst of its rarity

    // The look in a bag or a reward, where all spirits look alike.
    static GoodsLook Of(int type, int id);
    // The look with a given rank, or of what a draw reveals. A spirit with an id below 0 stands for any, and
    // has no frame.
    static GoodsLook Of(int type, int id, GoodsRank rank);

    static Color InkOf(int rarity);  // for a name, on the dark panes
    // Returns the amount for tiles, heads and prices: gold and experience with letters, all else in full if
    // it fits.
    static std::string AmountText(int type, int id, const BigInt& count);
};
