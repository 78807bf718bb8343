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

// The windows after a battle: its rewards or the defeat, and the offer of the next level.
class ResultWindows {
public:
    ResultWindows(const HudParts& parts, const Object& hero);

    void DelayWindows(float seconds) { delay_.Start(seconds); }  // Holds back windows that open meanwhile.
    void Step(float dt);
    void ShowReward(const std::vector<nGoods>& goods);  // Leaves out goods with a count of 0.
    void ShowAwakening(int level);
    void Close();  // Closes the reward and the awakening. Windows that are held back never open.

    void OpenDefeat(bool timeUp);  // Shows shortcuts to the screens that make the hero stronger.
    void CloseDefeat();
    // Returns true once if the player has closed the defeat's window before CloseDefeat did.
    bool ConsumeDismissal();

    // "Leave" becomes the main button if the next level is too hard or the guide's mission is done.
    void OfferNext(const nGoods& ticket, bool tooHard, std::function<void(bool next)> onAnswer);
    void AnswerOffer(bool next);  // Does nothing without an offer.

private:
    void Open(Object* window);
    // Keeps the hero and all open windows visible, wherever he stands.
    void Arrange();

    const Object& hero_;
    Timer delay_;
    std::vector<Object*> delayedWindows_;
    Object *reward_, *awakening_, *offer_;
    Group* offerGroup_;
    Timer offerInputDelay_;
    Object *shortcuts_, *missionDoneNote_;
    Button* leaveButton_;
    CostButton* nextButton_;
    std::vector<GoodsItem*> icons_;
    Particles* confetti_;
    Label *awakeningLevel_, *advice_;
    bool defeatOpen_ = false;
    std::function<void(bool)> onAnswer_;
};
