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

// Offers cards in a night, usually three, of which the player takes one: before the night in the helicopter,
// and at each new level over the paused field. The back key does nothing here.
class CardTable : public GameScreen {
public:
    void Bind(Binder& bind) override;

    Routine Begin(NightMode& night);    // Offers skills, and then maps to land on.
    void Offer(eSelectionKinds cards);  // Offers cards for a new level.
    void Clear();                       // Forgets the cards of this night.

    int Map() const { return cards_ ? cards_->Map() : 0; }
    int Sum(eSelection effect) const { return cards_ ? cards_->Sum(effect) : 0; }

private:
    static constexpr int None = -1;

    bool ConfirmClose() override { return false; }
    void Closed() override;

    Routine Choose(eSelectionKinds kind, std::string count);
    Routine Deal();  // Deals them face down, then turns one after the other.
    void Take(int index);
    void Redraw();
    Routine PutAway(int takenIndex, const Object* destination);
    void ShowHand(eSelectionKinds next);
    size_t FreeSlot(eSelectionKinds kind) const;         // Returns the number of slots if none is free.
    const Object* PlaceFor(eSelectionKinds kind) const;  // Returns null if a taken card just disappears.

    std::unique_ptr<NightCards> cards_;
    std::vector<NightCard*> faces_;
    std::vector<SlotFace> hand_;  // Six active skills, then three passive ones.
    std::vector<Object*> places_;
    Object *sheet_ = nullptr, *shade_ = nullptr, *handHolder_ = nullptr, *takenCards_ = nullptr;
    Label *title_ = nullptr, *count_ = nullptr;
    CostButton* redraw_ = nullptr;
    bool inFlight_ = false;
    bool open_ = false;  // All cards are turned.
    int chosen_ = None;
    double hastyTapAt_ = -1;  // Real time.
    Routine choosing_;
};
