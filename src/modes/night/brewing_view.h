#pragma once

#include "engine/base/routine.h"

class Binder;
class CostButton;
class Image;
class Label;
class Object;
class PlanScreen;
class PotionBoard;
class PotionCard;

// Brews one potion on its board, a random step at a time. The player can replace the equipped potion by the
// finished one.
class BrewingView : public RoutineHost {
public:
    explicit BrewingView(PlanScreen& screen) : screen_(screen) {}
    ~BrewingView() override { StopAllRoutines(); }

    void Bind(Binder& bind);
    void Open(int potionIndex);
    void Close();
    int PotionIndex() const { return potionIndex_; }  // NoPotion if it is closed.
    bool IsOpen() const { return potionIndex_ != NoPotion; }
    void Draw();

    // The question asks whether the new potion shall replace the equipped one.
    bool IsQuestionOpen() const;
    void CloseQuestion();

    static constexpr int NoPotion = -1;

private:
    void DrawButtons();
    void BrewOrOpenQuestion();
    Routine Brew();
    void ConfirmStartOver();
    Routine StartOver();
    void OpenQuestion();
    Routine EquipPotion();

    PlanScreen& screen_;
    int potionIndex_ = NoPotion;
    Object *view_ = nullptr, *question_ = nullptr, *warning_ = nullptr;
    PotionBoard* board_ = nullptr;
    Image* flask_ = nullptr;
    Label *name_ = nullptr, *remainingSteps_ = nullptr, *description_ = nullptr;
    PotionCard *equippedCard_ = nullptr, *brewedCard_ = nullptr, *questionEquippedCard_ = nullptr,
               *questionBrewedCard_ = nullptr;
    CostButton *startOver_ = nullptr, *brew_ = nullptr;
};
