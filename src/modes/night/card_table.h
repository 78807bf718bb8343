#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/hud/slot_face.h"
#include "battle/modes/night_cards.h"
#include "ui/screens/game_screen.h"

class CostButton;
class Label;
class NightCard;

// Three cards of a night, of which the player takes one: before it begins in the helicopter, and at its
// levels over the halted field. The back key does nothing here.
class CardTable : public GameScreen {
public:
    void Bind(Binder& bind) override;

    Routine Begin(NightMode& night);    // skills, and then the place to land
    void Offer(eSelectionKinds cards);  // for a new level; time stands still until one is taken
    void Clear();                       // the night is over

    int Map() const { return cards_ ? cards_->Map() : 0; }
    int Sum(eSelection effect) const { return cards_ ? cards_->Sum(effect) : 0; }  // of all that were taken

private:
    static constexpr int None = -1;

    bool ConfirmClose() override { return false; }
    void Closed() override;

    Routine Choose(eSelectionKinds kind, std::string count);
    Routine Deal();  // face down, and then one after the other is turned
    void Take(int place);
    void Redraw();
    Routine PutAway(int taken, const Object* place);
    void ShowHand(eSelectionKinds next);
    size_t FreeSlot(eSelectionKinds kind) const;         // the hand's size if there is none
    const Object* PlaceFor(eSelectionKinds kind) const;  // where a taken card flies; null: nowhere

    std::unique_ptr<NightCards> cards_;
    std::vector<NightCard*> faces_;
    std::vector<SlotFace> hand_;  // six active skills, then three passive ones
    std::vector<Object*> places_;
    Object *sheet_ = nullptr, *shade_ = nullptr, *handHolder_ = nullptr, *takenCards_ = nullptr;
    Label *title_ = nullptr, *count_ = nullptr;
    CostButton* redraw_ = nullptr;
    bool inFlight_ = false;
    bool open_ = false;  // all are turned, and taps count
    int chosen_ = None;
    double hastyTapAt_ = -1;  // the last tap that came too soon
    Routine choosing_;
};
