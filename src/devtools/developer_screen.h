#pragma once

#include "engine/base/hold.h"
#include "ui/screens/game_screen.h"

class Shelf;
class TestOverlay;

// The developers' window: what they switch, and what they begin anew to try it again. Players never have it.
class DeveloperScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void Prepare() override;
    void Refresh() override;

private:
    void Opened(const Opening& opening) override;
    int InnerView() const override;  // the game without its interface
    void CloseInnerView() override;

    void ShowFigures(bool shown);
    void HideInterface();
    void TellCostume();

    Routine ResetMissions();
    Routine ResetGoods(int currency);  // 0: all of them
    void ResetGold();

    TestOverlay* overlay_ = nullptr;
    Shelf* currencies_ = nullptr;
    bool hides_ = false;
    Hold pause_;  // of the battle: nothing counts any more once the missions were reset
};
