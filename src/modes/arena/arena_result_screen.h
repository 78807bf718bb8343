#pragma once

#include "engine/scene/tween.h"
#include "ui/screens/game_screen.h"

class Image;
class Label;
class Particles;
class TierBadge;

// The result of a duel: ribbon, hero and confetti, and points that count up. A new tier replaces the old one
// once they are counted. The screen covers the field until the lobby or the next duel opens:
//
//     result->Show(won, gained, tierBefore);
//     co_await result->Dismissed(autoNext);
class ArenaResultScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;  // Makes the picture cover the screen, whose size may change.

    // Reads the new points and tier from the store, which must know them already.
    void Show(bool won, int gained, int tierBefore);
    // Waits until the player has pressed OK, or with `autoNext` for a moment.
    Routine Dismissed(bool autoNext);

private:
    void Closed() override;
    bool ConfirmClose() override;
    void ShowOutcome(bool won);
    void ShowTier(int tier);
    void ShowPoints(float progress);  // 0 to 1.

    std::string backdropName_;
    Image *backdropImage_ = nullptr, *upperLine_ = nullptr, *lowerLine_ = nullptr;
    Object *wonRibbon_ = nullptr, *lostRibbon_ = nullptr, *winner_ = nullptr, *loser_ = nullptr,
           *rays_ = nullptr, *ribbon_ = nullptr, *newTier_ = nullptr, *okButton_ = nullptr;
    Label *title_ = nullptr, *points_ = nullptr, *totalPoints_ = nullptr, *tierName_ = nullptr;
    Particles* confetti_ = nullptr;
    TierBadge* emblem_ = nullptr;
    Tween countTween_;
    int gainedPoints_ = 0, shownTier_ = 0;
    bool dismissed_ = false;
};
