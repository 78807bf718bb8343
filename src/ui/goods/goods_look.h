#pragma once

#include <string>

class BigInt;
struct Color;

// The rarity and grade that the store knows of goods.
struct GoodsRank {
    int rarity = 0, grade = 0;
    static GoodsRank Of(int type, int id);  // Returns 0 for both if the store has no such row.
};

// How a tile shows goods: frame, rarity, stars and size of the picture.
struct GoodsLook {
    static constexpr int NeutralFrame = 9;

    int frame = NeutralFrame;  // The number in the atlas of frames; 0 is no frame.
    int rarity = 0;            // The number of the rarity's letter; 0 is no letter.
    int stars = 0;
    float iconScale = 1;
    bool hasBurst = false;  // A summon reveals the goods with a burst that depends on their rarity.

    // Returns the look in a bag or a reward. There all pet spirits look alike.
    static GoodsLook Of(int type, int id);
    // Returns the look of goods with this rank. Here pet spirits show their rarity, too. A pet spirit with an
    // id below 0 stands for any spirit, and has no frame.
    static GoodsLook Of(int type, int id, GoodsRank rank);

    static Color TextColorOf(int rarity);  // Returns the color for names on dark panes.
    // Returns an amount for tiles, screen heads and prices. Gold and experience are shortened from a
    // thousand on, as 12.3A; other amounts only from ten million on.
    static std::string AmountText(int type, int id, const BigInt& count);
};
