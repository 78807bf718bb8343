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

// What a tile shows in its corners, beside its rarity and its count. The upper right corner has room for one
// sign: the first of badge (the red dot), locked, better and awakening that is set.
struct TileMarks {
    bool owned = true;  // else a dark shape on gray
    bool worn = false;
    bool badge = false, locked = false, better = false;
    int awakening = 0;
};

// The square icon that shows any goods of the game: frame, picture, rarity, grade and count. A tap tells what
// it is and where to get it.
class GoodsItem : public Component {
public:
    virtual void SetGoods(int type, int id, const BigInt& count, bool isNew = false);
    void SetGoodsRarity(int type, int id, int rarity, int grade);  // a piece that the store may not know
    void SetArmor(const cArmor& piece);                            // with its level
    void SetData(const nGoods& goods);
    void SetData(const nReward& reward);
    virtual void ReleaseData();  // gives back its picture; the frame stays
    void SetEmpty();             // nothing of it is seen
    bool IsEmpty() const;

    void SetPicture(int frame, const SpriteRef& icon);  // for anything but goods, such as a monster

    // Call these after one of the functions above, which reset them.
    void SetMarks(const TileMarks& marks);
    void SetLevel(int level);  // in place of the count
    void SetCount(std::string text);
    void SetCorner(std::string text);                      // the corner's text stays until it is changed
    void SetAwakened(bool awaken) { awakened_ = awaken; }  // skills show what their awakening changed
    // A reward that waits: it shines, and a tap claims it in place of telling about it.
    void SetClaimable(std::function<void()> claim);
    void SetClaimed();  // dark, with a green tick
    virtual void Tapped();

    void Bind(Binder& bind) override;

protected:
    void Draw(const GoodsLook& look, const SpriteRef& icon);
    void ShowStars(int count);
    static void ShowSprite(Image* image, const SpriteRef& picture);  // hidden where there is none

    Image *frame_ = nullptr, *icon_ = nullptr, *rarity_ = nullptr;
    std::vector<Image*> stars_;
    Label *count_ = nullptr, *corner_ = nullptr;
    Image* sign_ = nullptr;
    Object* tick_ = nullptr;
    bool marked_ = false;
    bool awakened_ = false;
    int type_ = 0, id_ = 0;  // the goods that SetGoods drew last; a tap explains them

private:
    Object* Waiting();  // created for the first claimable reward; most tiles never show one
    Object* Taken();

    std::function<void()> claim_;
    Object *waiting_ = nullptr, *taken_ = nullptr;
};
