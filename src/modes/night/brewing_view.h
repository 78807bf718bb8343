#pragma once

#include <vector>

#include "engine/base/routine.h"

class Binder;
class Button;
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
    int Potion() const { return potion_; }  // NoPotion if it is closed.
    bool IsOpen() const { return potion_ != None; }
    void Draw();

    // The question whether the new potion shall replace the equipped one.
    bool Asks() const;
    void StopAsking();

    // Returns true if a better potion can be equipped, or the first one can be begun.
    static bool Waits(int potionIndex);

    static constexpr int None = -1;

private:
    static bool IsBetter(int potionIndex);  // Compares it with the equipped one.
    void DrawButtons();
    void Do();
    Routine Brew();
    void AskToStartOver();
    Routine StartOver();
    void Ask();
    Routine Use();

    PlanScreen& screen_;
    int potion_ = None;
    Object *view_ = nullptr, *question_ = nullptr, *warning_ = nullptr;
    PotionBoard* board_ = nullptr;
    Image* flask_ = nullptr;
    Label *name_ = nullptr, *steps_ = nullptr, *about_ = nullptr, *hint_ = nullptr;
    std::vector<Image*> counted_;  // A hexagon for each possible step.
    PotionCard *used_ = nullptr, *new_ = nullptr, *askedUsed_ = nullptr, *askedNew_ = nullptr;
    CostButton *startOver_ = nullptr, *brew_ = nullptr;
    Button* yes_ = nullptr;
};
