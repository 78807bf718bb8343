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

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void EverySecond();  // Called only while the tab is visible.

private:
    void ShowPage(int page);
    void SelectArea(int area);
    void SelectReturnedArea();
    void SelectNextArea();
    void TapArea(int area);
    void DrawStartButton();
    Routine StartExpedition();
    void ConfirmCancel();
    Routine CancelExpedition(int area);
    Routine Claim();
    bool HandleAnswer(const std::optional<nSearchReturn>& answer);

    PartyPanel party_;
    Expedition selected_{1};
    int page_ = -1;  // -1 until the tab is first opened.
    std::vector<int> listedAreas_;
    int firstReturnedArea_ = 0;  // The latest result of Expedition::FirstReturnedArea since the tab opened.
    SelectableList* areaList_ = nullptr;
    SetPicker* pagePicker_ = nullptr;
    Label* name_ = nullptr;
    CostButton *start_ = nullptr, *cancel_ = nullptr, *claim_ = nullptr;
};
