#pragma once

#include <vector>

#include "engine/draw/sprite.h"
#include "ui/popups/game_popup.h"

class Button;
class CompareItem;
class Image;
struct cArmor;

// One piece of armour, or two beside each other. What its two buttons do is up to the screen, which closes it
// when that is done.
class ComparePopup : public GamePopup {
public:
    enum eMode { Supply, ArmorPreset, ArmorCur, ArmorNew, ArmorAll };

    // The yellow button says yes, the red one no; red can't be pressed for a locked piece.
    void Open(eMode mode, const cArmor& current, const cArmor& other, PopupText text);
    void BtnYesPressed() override { Press(text_.yes); }
    void BtnNoPressed() override { Press(text_.no); }
    void Back() override { BtnClose(); }
    void Bind(Binder& bind) override;

private:
    std::vector<SpriteRef> sprStats;  // the other piece is lower, equal, higher
    Object *goLine = nullptr, *rtrfBtn = nullptr;
    Image* imgStat = nullptr;
    Button* btnRed = nullptr;
    CompareItem *compareItemCur = nullptr, *compareItemNew = nullptr;
};
