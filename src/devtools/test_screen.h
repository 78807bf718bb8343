#pragma once

#include "engine/base/hold.h"
#include "ui/screens/game_screen.h"

class SelectableList;
class TestOverlay;

// The developers' window, which players never see. It can show statistics, hide the interface,
// and reset missions and goods.
class TestScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void Prepare() override;
    void Refresh() override;

private:
    void Opened(const ScreenArguments& arguments) override;
    int InnerViewCode() const override;  // The game without its interface counts as a view.
    void CloseInnerView() override;

    void ShowStatistics(bool shown);
    void HideInterface();
    void ShowOutfitDetails();

    Routine ResetMissions();
    Routine ResetGoods(int currency);  // 0 resets all currencies.
    void ResetGold();

    TestOverlay* overlay_ = nullptr;
    SelectableList* currencies_ = nullptr;
    bool interfaceHidden_ = false;
    Hold battlePause_;  // Held from ResetMissions on, as the battle would change the missions again.
};
