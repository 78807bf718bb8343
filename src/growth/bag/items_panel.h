#pragma once

#include <map>
#include <vector>

#include "data/records/boxes.h"
#include "data/records/endpoint.h"
#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class CountPicker;
class DetailPane;
class Label;
class SelectableList;
struct nGoodsGet;

// The tab for boxes: a list of the owned ones and, when the player has selected one, its contents and a
// button to open any number of them.
class ItemsPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    void ScreenClosed() override { choices_.clear(); }
    bool HasBadge() const override;

private:
    static constexpr int None = -1;

    void SelectBox(int boxId);
    Routine FetchChoices(int boxId);
    void DrawBoxList();
    void DrawSelected(const dBox& box);
    std::vector<nGoods> Rewards(const dBox& box) const;
    void TapReward(int index);
    void OpenSelected();
    template <class Body>
    Routine SendOpen(Endpoint<Body, nGoodsGet> endpoint, Body body);

    SelectableList *boxList_ = nullptr, *rewardList_ = nullptr;
    DetailPane* detail_ = nullptr;
    Label *heading_ = nullptr, *hint_ = nullptr;  // The hint shows while no box is selected.
    CountPicker* countPicker_ = nullptr;
    CostButton* openButton_ = nullptr;
    std::vector<int> boxIds_;
    std::vector<nGoods> rewards_;
    std::map<int, std::vector<nBoxRew>> choices_;  // The rewards to choose from, by box id.
    int selectedId_ = None;
    int selectedReward_ = None;  // An index in `rewards_`.
    int openCount_ = 0;          // May exceed what is owned; the picker limits it.
};
