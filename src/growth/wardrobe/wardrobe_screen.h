#pragma once

#include <vector>

#include "ui/plan/plan_screen.h"

class CostButton;
class DetailPane;
class Label;
class InfoLines;
class RecyclingView;
struct SkinKind;
struct dCostumeSet;

// The wardrobe, with a tab each for outfits and weapon skins, sorted by sets. The hero tries on the selected
// outfit or skin, owned or not.
class WardrobeScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    bool TabHasBadge(int tab) const override;

    const dCostumeSet& SetAt(int row) const;
    void TryOn(int skin);
    void DrawRow(Object& row, const dCostumeSet& set);
    void DrawEffects(InfoLines& lines, const dCostumeSet& set) const;
    void ShowTotals();
    Routine Wear();

    RecyclingView* list_ = nullptr;
    DetailPane* detail_ = nullptr;
    Label* name_ = nullptr;
    CostButton* wearButton_ = nullptr;

    const SkinKind* kind_ = nullptr;  // Null until the screen is first opened.
    std::vector<int> setIds_;
    int selectedSkin_ = 0;
    int secondsSinceTryOn_ = 0;
};
