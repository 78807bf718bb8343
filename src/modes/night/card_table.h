#pragma once

#include <string>
#include <vector>

#include "data/records/night_survival.h"
#include "ui/screens/game_screen.h"

class CostButton;
class GoodsItem;
class Label;
class NightCards;

// Where the player takes a night's cards, three at a time: in the helicopter before it begins, and over the
// halted field at each level. They turn one after the other, and taps count once all lie open.
class CardTable : public GameScreen {
public:
    void Bind(Binder& bind) override;

    Routine Begin(NightCards& cards);       // two passive and four active skills, then the map
    bool OfferLevel(eSelectionKinds kind);  // false where no such card is left
    void End();                             // the night is over

private:
    bool MayClose() override { return false; }
    Routine Choose(eSelectionKinds kind, std::string count);
    Routine Turn();
    void Show(Object& card, const HordeNightSelection& row);
    void ShowHand();
    void Take(int place);
    void Redraw();

    NightCards* cards_ = nullptr;  // while a night runs
    std::vector<Object*> faces_;
    std::vector<GoodsItem*> hand_;  // six active skills, then three passive ones
    Object *sky_ = nullptr, *shade_ = nullptr, *holder_ = nullptr;
    Label *title_ = nullptr, *count_ = nullptr;
    CostButton* redraw_ = nullptr;
    bool turned_ = false;
    Routine turning_, choosing_;
};
