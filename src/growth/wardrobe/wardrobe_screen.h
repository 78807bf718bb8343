#pragma once

#include <vector>

#include "ui/plan/plan_screen.h"

class CostButton;
class Detail;
class Label;
class Lines;
class RecyclingView;
struct LookKind;
struct dCostumeSet;

// The wardrobe, with a tab each for outfits and weapon skins, sorted by sets. The hero tries on the selected
// one, owned or not.
class WardrobeScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;

    const dCostumeSet& SetAt(int row) const;
    void RevealNews();
    void TryOn(int look);
    void DrawRow(Object& row, const dCostumeSet& set);
    void DrawEffects(Lines& lines, const dCostumeSet& set) const;
    void DrawSources(Lines& lines);
    void ShowTotals();
    Routine Wear();

    RecyclingView* list_ = nullptr;
    Detail* detail_ = nullptr;
    Label* name_ = nullptr;
    CostButton* apply_ = nullptr;
    Object* go_ = nullptr;

    const LookKind* kind_ = nullptr;  // Null until the screen is first opened.
    std::vector<int> sets_;
    int chosen_ = 0;
    eMoveType source_ = eMoveType::None;  // Leads to a screen that offers the selected one now.
    int secondsWorn_ = 0;
};
