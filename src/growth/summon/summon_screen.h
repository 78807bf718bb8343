#pragma once

#include <vector>

#include "growth/summon/finds.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Group;
class Image;
class OddsPanel;
class ResultPanel;
class Toggle;
struct SummonKind;
struct nGoodsGet;

// Summons weapons, skills, pets and treasures for tickets, gems or an advertisement. A jump selects the tab.
class SummonScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening& opening) const override;
    void NewDay() override { Refresh(); }

private:
    void Opened(const Opening& opening) override;
    void Present(bool present) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;
    std::string TabLock(int tab) const override;
    int InnerView() const override;
    void CloseInnerView() override;

    const SummonKind& Kind() const;
    void DrawLevel(Object& plate) const;
    void DrawButtons();
    void DrawControls();

    Routine Summon(int buttonIndex);
    Routine SummonForAd();
    Routine Claim();
    void Receive(const nGoodsGet& answer, int count, const Find::Collection& before);
    Routine BringControls();
    Routine Repeat(int buttonIndex, int currency);
    void StopRepeating();
    void CloseResult();

    OddsPanel* odds_ = nullptr;
    ResultPanel* result_ = nullptr;
    std::vector<CostButton*> buttons_, resultButtons_;
    CostButton* adButton_ = nullptr;
    Group* controls_ = nullptr;
    Toggle* keepOn_ = nullptr;
    Image *chest_ = nullptr, *emblem_ = nullptr;
    Object *level_ = nullptr, *resultLevel_ = nullptr, *claim_ = nullptr, *stop_ = nullptr;
    bool repeating_ = false;  // From a summon with "Keep summoning" switched on until it stops.
    Routine repeat_, controlsComing_;
};
