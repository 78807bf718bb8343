#pragma once

#include <functional>
#include <vector>

#include "engine/base/timer.h"

class Button;
class CostButton;
class GoodsItem;
class Group;
class HudParts;
class Label;
class Object;
class Particles;
struct nGoods;

// How a battle ended, what it has brought, and the buttons that lead on from there.
class ResultWindows {
public:
    ResultWindows(const HudParts& parts, const Object& hero);

    void HoldBack(float seconds) { heldBack_.Start(seconds); }  // no window opens sooner
    void Step(float dt);
    void ShowReward(const std::vector<nGoods>& goods);  // those of which there are any
    void ShowAwakening(int number);
    void Close();

    void OpenDefeat(bool timeUp);  // with shortcuts to the screens that make the hero stronger
    void CloseDefeat();
    bool TakeDismissal();  // true once after the player has closed the window of a defeat himself

    // `tooHard`: the next level would be lost, so "Leave" becomes the main button.
    void OfferNext(const nGoods& ticket, bool tooHard, std::function<void(bool next)> answered);
    void AnswerOffer(bool next);  // nothing without an offer

private:
    void Open(Object* window);
    void Arrange();

    const Object& hero_;
    Timer heldBack_;
    std::vector<Object*> due_;  // that are held back
    Object *reward_, *awakening_, *offer_;
    Group* offerTouches_;
    Timer offerRests_;
    Object *shortcuts_, *stepDone_;
    Button* leave_;
    CostButton* next_;
    std::vector<GoodsItem*> icons_;
    Particles* confetti_;
    Label *awakeningNumber_, *advice_;
    bool defeatOpen_ = false;
    std::function<void(bool)> answered_;
};
