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

// The boxes that are held, what the chosen one gives, and opening any number of them.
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
    void TapReward(int n);
    void Use();
    template <class Body>
    Routine Open(Endpoint<Body, nGoodsGet> endpoint, Body order);

    Shelf *shelf_ = nullptr, *rewardShelf_ = nullptr;
    Detail* detail_ = nullptr;
    Label *heading_ = nullptr, *hint_ = nullptr;  // the hint stands where no box is chosen
    CountPicker* count_ = nullptr;
    CostButton* use_ = nullptr;
    std::vector<int> boxes_;                       // on the shelf
    std::vector<nGoods> rewards_;                  // in the pane
    std::map<int, std::vector<nBoxRew>> choices_;  // by box, as the server told them
    int chosen_ = None;
    int picked_ = None;  // among the choices
    int wanted_ = 0;     // how many to open; as many as there are at most
};
