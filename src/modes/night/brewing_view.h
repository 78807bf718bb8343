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

// One potion on its board. It grows by a random step at a time; the finished one replaces the one in use.
class BrewingView : public RoutineHost {
public:
    explicit BrewingView(PlanScreen& screen) : screen_(screen) {}
    ~BrewingView() override { StopAllRoutines(); }

    void Bind(Binder& bind);
    void Open(int potion);
    void Close();
    int Potion() const { return potion_; }  // from 0; None while it is closed
    bool IsOpen() const { return potion_ != None; }
    void Draw();

    bool Asks() const;  // the question is open: shall the new potion replace the old one?
    void StopAsking();

    static bool Waits(int potion);  // a better one can be put to use, or the first one can be begun

    static constexpr int None = -1;

private:
    static bool IsBetter(int potion);  // the brewed one than the one in use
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
    std::vector<Image*> counted_;  // a hexagon for each step that a potion may take
    PotionCard *used_ = nullptr, *new_ = nullptr, *askedUsed_ = nullptr, *askedNew_ = nullptr;
    CostButton *startOver_ = nullptr, *brew_ = nullptr;
    Button* yes_ = nullptr;  // of the question
};
