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

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void SetPresent(bool present) override;
    void Refresh() override;
    int InnerViewCode() const override;
    void CloseInnerView() override;
    Routine Fight(int loadout) override;

    void FetchIfStale();
    Routine Fetch();
    void ShowResult(const BigInt& score, bool isRecord);

    ArcadeSeasonPanel seasonPanel_{*this};
    ArcadeLastSeasonPanel lastSeasonPanel_{*this};
    CostButton* passButton_ = nullptr;
    Object *result_ = nullptr, *newRecord_ = nullptr;
    Label *score_ = nullptr, *bestScore_ = nullptr;
    Particles* confetti_ = nullptr;
    DateTime staleAt_;          // From then on, FetchIfStale loads the season again.
    DateTime seasonChangesAt_;  // When the loaded season ends, or the next one begins.
};
