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

// Outfits and weapon skins by their sets. The hero tries on what is chosen, owned or not.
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

    const LookKind* kind_ = nullptr;  // of the tab, from the first opening on
    std::vector<int> sets_;           // by row
    int chosen_ = 0;
    eMoveType source_ = eMoveType::None;  // where the chosen one can be had now
    int secondsWorn_ = 0;
};
