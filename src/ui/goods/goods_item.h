#pragma once

#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class BigInt;
class Image;
class Label;
struct GoodsLook;
struct nGoods;
struct nReward;

// The square icon that shows any goods of the game: frame, picture, rarity, grade and count. A tap tells what
// it is and where to get it.
class GoodsItem : public Component {
public:
    virtual void SetGoods(int type, int id, const BigInt& count, bool pvp = false, bool isNew = false);
    void SetGoodsRarity(int type, int id, int rarity, int grade);  // a piece that the store may not know
    void SetData(const nGoods& goods);
    void SetData(const nReward& reward);
    virtual void ReleaseData();  // gives back its picture; the frame stays
    void SetEmpty();             // nothing of it is seen
    bool isEmpty() const;

    void SetCount(std::string text);
    void SetLT(std::string text);  // the corner's text stays until it is changed
    void SetActiveContent(bool bg, bool icon, bool star, bool rarity, bool count);
    void setAwakenItem(bool awaken) { bAwaken = awaken; }  // skills show what their awakening changed
    virtual void BtnPress();

    void Bind(Binder& bind) override;

protected:
    void Draw(const GoodsLook& look, const SpriteRef& icon);
    void ShowStars(int count);
    static void SetPicture(Image* image, const SpriteRef& picture);  // hidden where there is none
    static std::string CountText(int type, int id, const BigInt& count);

    Image *imgBg = nullptr, *imgIcon = nullptr, *imgRarity = nullptr;
    std::vector<Image*> imgStars;
    Label *txtCount = nullptr, *txtLT = nullptr;
    bool bAwaken = false;
    int iType = 0, iCode = 0;  // last drawn by SetGoods: what a tap asks about
};
