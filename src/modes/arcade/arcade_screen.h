#pragma once

#include "engine/scene/tween.h"
#include "modes/arcade/arcade_last_season_panel.h"
#include "modes/arcade/arcade_season_panel.h"
#include "modes/challenges/challenge_screen.h"

class CostButton;
class Label;
class Particles;

// The arcade: the hero deals as much damage to a boss as he can in half a minute. Each week has a ranking.
class ArcadeScreen : public ChallengeScreen {
public:
    void Bind(Binder& bind) override;
    std::string Caption() const override;  // The time until this season ends or the next one begins.
    void EverySecond() override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void Refresh() override;
    int InnerViewCode() const override;
    void CloseInnerView() override;
    Routine Fight(int loadout) override;

    Routine Fetch();
    void ShowResult(const BigInt& score, bool isRecord);

    ArcadeSeasonPanel seasonPanel_{*this};
    ArcadeLastSeasonPanel lastSeasonPanel_{*this};
    CostButton* passButton_ = nullptr;
    Object *result_ = nullptr, *newRecord_ = nullptr;
    Label *score_ = nullptr, *bestScore_ = nullptr;
    Particles* confetti_ = nullptr;
    DateTime staleAt_;  // If the screen opens after this time, it loads the ranking again.
    DateTime seasonChangesAt_;
};
