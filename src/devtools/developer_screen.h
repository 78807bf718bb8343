#pragma once

#include "engine/base/hold.h"
#include "ui/screens/game_screen.h"

class Shelf;
class TestOverlay;

// The developers' window, which players never see. It has switches, and resets missions and goods for tests.
class DeveloperScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void Prepare() override;
    void Refresh() override;

private:
    void Opened(const Opening& opening) override;
    int InnerView() const override;  // The game without its interface counts as a view.
    void CloseInnerView() override;

    void ShowFigures(bool shown);
    void HideInterface();
    void TellCostume();

    Routine ResetMissions();
    Routine ResetGoods(int currency);  // 0 resets all of them.
    void ResetGold();

    TestOverlay* overlay_ = nullptr;
    Shelf* currencies_ = nullptr;
    bool hides_ = false;
    Hold pause_;  // Stops the battle, because it would change the missions again.
};
