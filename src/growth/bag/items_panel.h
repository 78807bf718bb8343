#pragma once

#include <map>
#include <vector>

#include "data/records/boxes.h"
#include "data/records/endpoint.h"
#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class CountPicker;
class Detail;
class Label;
class Shelf;
struct nGoodsGet;

// The tab for boxes: a list of the owned ones, the contents of the selected one, and a button to open any
// number of them.
class ItemsPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    void ScreenClosed() override { choices_.clear(); }
    bool Badge() const override;

private:
    static constexpr int None = -1;

    void Choose(int box);
    Routine FetchChoices(int box);
    void DrawShelf();
    void DrawChosen(const dBox& box);
    std::vector<nGoods> Rewards(const dBox& box) const;
    void TapReward(int index);
    void Use();
    template <class Body>
    Routine Open(Endpoint<Body, nGoodsGet> endpoint, Body body);

    Shelf *shelf_ = nullptr, *rewardShelf_ = nullptr;
    Detail* detail_ = nullptr;
    Label *heading_ = nullptr, *hint_ = nullptr;  // The hint shows while no box is selected.
    CountPicker* count_ = nullptr;
    CostButton* use_ = nullptr;
    std::vector<int> boxes_;
    std::vector<nGoods> rewards_;
    std::map<int, std::vector<nBoxRew>> choices_;  // By box id, as the server listed them.
    int chosen_ = None;
    int picked_ = None;  // An index in `rewards_`.
    int wanted_ = 0;     // May exceed what is owned; the picker limits it.
};
