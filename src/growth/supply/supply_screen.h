#pragma once

#include "data/records/answers/armor.h"
#include "data/records/api.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Label;
class SupplyOdds;
class SupplyUpgradePane;
enum class SoundName;

// Collects supply crates, which arrive at regular intervals, and upgrades the supply. Its button on the main
// screen counts down to the next crate.
class SupplyScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    bool HasBadge() const override;
    std::string Caption() const override;
    void EverySecond() override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Draw() override;

    Routine SendRequest(Endpoint<nIdCnt, nSupplyResult> endpoint);
    Routine ShortenUpgradeForAd();
    void OpenCrate();
    void Celebrate(SoundName sound);

    SupplyOdds* odds_ = nullptr;
    SupplyUpgradePane* upgrade_ = nullptr;
    Label *level_ = nullptr, *nextCrateTime_ = nullptr;
    CostButton *collect_ = nullptr, *open_ = nullptr;
    Object* crate_ = nullptr;
    int shownLevel_ = 0;
};
