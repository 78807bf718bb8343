#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class BigInt;
class Image;
class Label;
struct GoodsLook;
struct cArmor;
struct nGoods;
struct nReward;

// What a tile shows besides the picture, the rarity and the count of its goods. The upper right corner has
// room for one mark: the first of badge (the red dot), locked, higherLevel (than the piece of armor that it
// is compared with) and awakening (its level) that is set.
struct TileMarks {
    bool owned = true;     // If false, the tile shows a dark shape, or a darkened picture, on gray.
    bool checked = false;  // A check mark: equipped, worn, selected or already claimed.
    bool badge = false, locked = false, higherLevel = false;
    int awakening = 0;
};

// The square tile that shows any goods of the game: frame, picture, rarity, grade and count. A tap explains
// the goods, except boxes.
class GoodsItem : public Component {
public:
    virtual void SetGoods(int type, int id, const BigInt& count);  // Hides a negative count.
    void SetGoodsRarity(int type, int id, int rarity, int grade);  // Works for other players' armor, too.
    void SetArmor(const cArmor& piece);                            // Shows its level, too.
    void SetData(const nGoods& goods);
    void SetData(const nReward& reward);
    virtual void ReleaseData();  // Removes the picture, the stars, the texts and the marks of SetMarks.
    void SetEmpty();             // Removes the frame and the rarity, too.

    // Shows anything but goods, such as a monster. GoodsLook explains the number of the frame.
    void SetPicture(int frame, const SpriteRef& icon);

    // Hides the count of skills, for tiles that show their awakening instead. Call this before SetGoods.
    void SetShowsAwakening(bool shown) { showsAwakening_ = shown; }

    // Call these after setting the goods or the picture. Setting either again removes everything that these
    // functions have shown. Only the text of SetCornerText stays, unless SetMarks was called, too.
    void SetMarks(const TileMarks& marks);
    void SetLevel(int level);  // Replaces the count.
    void SetCount(std::string text);
    void SetCornerText(std::string text);  // Replaces that of SetMarks.
    // Makes the tile shine. A tap then claims the reward instead of explaining it.
    void SetClaimable(std::function<void()> claim);
    void SetClaimed();  // Darkens the tile and shows a green check mark.
    virtual void OnTap();

    void Bind(Binder& bind) override;

protected:
    void Draw(const GoodsLook& look, const SpriteRef& icon);
    void ShowStars(int count);
    static void ShowSprite(Image* image, const SpriteRef& picture);  // Null hides it.

    Image *frame_ = nullptr, *icon_ = nullptr, *rarity_ = nullptr;
    std::vector<Image*> stars_;
    Label *count_ = nullptr, *cornerText_ = nullptr;
    Image* cornerIcon_ = nullptr;
    Object* checkMark_ = nullptr;
    bool hasMarks_ = false;
    bool showsAwakening_ = false;
    int type_ = 0, id_ = 0;  // The goods that SetGoods drew last. A tap explains them.

private:
    Object* GetClaimableMark();  // Created for the first claimable reward, as most tiles never show one.
    Object* GetClaimedMark();

    std::function<void()> onClaim_;
    Object *claimableMark_ = nullptr, *claimedMark_ = nullptr;
};
