#pragma once

#include <functional>
#include <vector>

class GoodsItem;
class HudParts;
class Label;
class Object;
class Particles;
struct nGoods;

// How a battle ended, what it has brought, and the buttons that lead on from there.
class ResultWindows {
public:
    explicit ResultWindows(const HudParts& parts);

    void ShowReward(const std::vector<nGoods>& goods);  // those of which there are any
    void ShowAwakening(int number);
    void Close();

    void OpenDefeat();  // with shortcuts to the screens that make the hero stronger
    void CloseDefeat();

    void OfferNext(std::function<void(bool next)> answered);
    void AnswerOffer(bool next);  // nothing without an offer

private:
    Object *reward_, *awakening_, *offer_, *shortcuts_;
    std::vector<GoodsItem*> icons_;
    Particles* confetti_;
    Label* awakeningNumber_;
    std::function<void(bool)> answered_;
};
