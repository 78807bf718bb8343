#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/hud/skill_slot_icon.h"
#include "battle/modes/night_cards.h"
#include "ui/screens/game_screen.h"

class CostButton;
class Label;
class NightCard;

// Offers the cards of a night, usually three, of which the player takes one. This happens in the helicopter
// before the fight, and over the paused field whenever kills raise the night's level. The back key does
// nothing here.
class CardTableScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;

    Routine ChooseFirstCards(NightMode& night);  // Offers skills, and then maps to land on.
    void OfferCards(eSelectionKinds kind);       // Offers cards for a new level.
    void EndNight();                             // Closes the table and forgets the cards.

    int MapNumber() const { return cards_ ? cards_->MapNumber() : 0; }
    int TotalEffect(eSelection effect) const { return cards_ ? cards_->TotalEffect(effect) : 0; }

private:
    static constexpr int NoCard = -1;

    bool ConfirmClose() override { return false; }
    void Closed() override;

    // `countText` tells which of several choices this is, such as "2 / 4".
    Routine ChooseCard(eSelectionKinds kind, std::string countText);
    Routine DealCards();  // Deals them face down, then turns one after the other.
    void TakeCard(int index);
    void Redraw();  // Offers other cards instead.
    Routine ClearTable(int takenIndex, const Object* destination);
    // Shows the skills that were taken, and marks the slot that one of the next kind will fill.
    void ShowHand(eSelectionKinds nextKind);
    size_t FindFreeSlot(eSelectionKinds kind) const;  // Returns the number of slots if none is free.
    // Returns the widget to which a taken card flies, or null if the card just disappears.
    const Object* FindDestination(eSelectionKinds kind) const;

    std::unique_ptr<NightCards> cards_;
    std::vector<NightCard*> cardFaces_;
    std::vector<SkillSlotIcon> handIcons_;  // Six active skills, then three passive ones.
    std::vector<Object*> handSlots_;
    Object *sheet_ = nullptr, *shade_ = nullptr, *handHolder_ = nullptr, *takenCardsButton_ = nullptr;
    Label *title_ = nullptr, *count_ = nullptr;
    CostButton* redraw_ = nullptr;
    bool inFlight_ = false;     // The hero is still in the helicopter, before the night.
    bool acceptsTaps_ = false;  // True from when all cards are turned until the player decides.
    int takenIndex_ = NoCard;
    Routine cardChoice_;
};
