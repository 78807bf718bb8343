/*
 * Declares the summon screen, whose tabs share one set of widgets and are told apart by Kind. The
 * widget pointers are null until Bind fills them, so drawing has to wait for it. The state of a
 * repetition is spread over repeating_, repeatToggle_ and nextRepeat_, which StopRepeating resets
 * together.
 */
#pragma once

#include <vector>

#include "growth/summon/summoned_item.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Group;
class Image;
class SummonOddsPanel;
class SummonResultPanel;
class Toggle;
struct SummonKind;
struct nGoodsGet;

// Summons weapons, skills, pets and treasures for tickets, gems or an advertisement. A jump selects the tab.
class SummonScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments& arguments) const override;
    // The count of advertisements watched today is on a button and has to be drawn again.
    void NewDay() override { Refresh(); }

private:
    void Opened(const ScreenArguments& arguments) override;
    void SetPresent(bool present) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    std::string TabLockReason(int tab) const override;
    int InnerViewCode() const override;
    void CloseInnerView() override;

    const SummonKind& Kind() const;
    void DrawLevel(Object& plate) const;
    void DrawButtons();
    void DrawControls();

    Routine Summon(int buttonIndex);
    Routine SummonForAd();
    Routine ClaimLevelReward();
    void ShowResult(const nGoodsGet& answer, int drawCount, const SummonedItem::OwnedItems& before);
    Routine FadeInControls();
    Routine Repeat(int buttonIndex, int currency);
    void StopRepeating();
    void CloseResult();

    SummonOddsPanel* odds_ = nullptr;
    SummonResultPanel* result_ = nullptr;
    // Buttons with the same index in both rows buy the same number of draws.
    std::vector<CostButton*> summonButtons_, summonAgainButtons_;
    CostButton* adButton_ = nullptr;
    Group* controls_ = nullptr;  // Below a result: buttons to summon again, and repeatToggle_.
    Toggle* repeatToggle_ = nullptr;
    Image *chest_ = nullptr, *emblem_ = nullptr;
    Object *levelPlate_ = nullptr, *resultLevelPlate_ = nullptr, *claimButton_ = nullptr,
           *stopButton_ = nullptr;
    bool repeating_ = false;  // True while summons repeat by themselves ("Keep summoning").
    // Kept as members so that a waiting repeat or a running fade can be stopped from other
    // methods.
    Routine nextRepeat_, controlsFadeIn_;
};
