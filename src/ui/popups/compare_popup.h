#pragma once

#include "ui/popups/game_popup.h"

class CompareItem;
class Image;
struct cArmor;

// One piece of armour, or two beside each other. Its buttons leave it open: the screen withdraws it when what
// they stand for is done.
class ComparePopup : public GamePopup {
public:
    enum Mode {
        BothToLook,  // without buttons
        WornInASet,  // with yes only
        Worn,
        Other,
        Both
    };
    // The red button says no, and can't be pressed for a locked piece.
    static void Open(Mode mode, const cArmor& worn, const cArmor& other, PopupText text);
    static void Withdraw();

    void Bind(Binder& bind) override;
    void Back() override { Answer({}); }

private:
    void Draw(Mode mode, const cArmor& worn, const cArmor& other);
    void Yes() override { Press(text_.yes); }
    void No() override { Press(text_.no); }

    Object *line_ = nullptr, *buttons_ = nullptr;
    Image* arrow_ = nullptr;
    Button* red_ = nullptr;
    CompareItem *worn_ = nullptr, *other_ = nullptr;
};
