#pragma once

#include <vector>

#include "data/records/answers/pets.h"
#include "data/records/move_type.h"
#include "growth/pets/expedition.h"
#include "growth/pets/party_panel.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Label;
class SetPicker;

// The tab for expeditions: ten areas a page, and buttons to start an expedition to the selected area, to
// cancel it, and to claim its rewards.
class ExpeditionsPanel : public TabPanel {
public:
    using TabPanel::TabPanel;
    ~ExpeditionsPanel() override { StopAllRoutines(); }

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return Expedition::FirstBack() != 0; }
    void Tick();  // Called only while the tab is visible.

private:
    void ShowPage(int page);
    void Choose(int area);
    void ChooseNext();
    void TapArea(int area);
    void OfferSetOff();
    Routine SetOff();
    void AskCallBack();
    Routine CallBack(int area);
    Routine Claim();
    bool Take(const std::optional<nSearchReturn>& answer);

    PartyPanel party_;
    Expedition chosen_{1};
    int page_ = -1;  // -1 until the tab is first opened.
    std::vector<int> areas_;
    int announced_ = 0;  // The last area whose pets were found to have returned, or 0.
    Shelf* shelf_ = nullptr;
    SetPicker* pages_ = nullptr;
    Label* name_ = nullptr;
    CostButton *setOff_ = nullptr, *callBack_ = nullptr, *claim_ = nullptr;
};
