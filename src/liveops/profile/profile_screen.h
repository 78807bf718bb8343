#pragma once

#include <vector>

#include "data/records/quests.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Detail;
class GoodsItem;
class Image;
class Label;
class Shelf;

// The icons and titles that a player can earn. Other players see those that he wears.
class ProfileScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void Refresh() override;
    void Enter() override;
    void EveryMinute() override;

private:
    // An icon or a title.
    struct Piece {
        int type = 0, id = 0;  // Goods type and id.
        bool owned = false, waits = false;
        nAchievement goal;

        bool Worn() const;
        Color NameInk() const;
    };

    void Opened(const Opening& opening) override;
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;

    static void CountBadges();
    std::vector<Piece> PiecesOfTab() const;
    Shelf& List() const;
    void DrawPlayer();
    void DrawDetail(const Piece& piece);
    void DrawIcon(GoodsItem& tile, int index) const;
    void DrawTitle(Object& row, int index) const;
    void ShowTotals();
    void Use();  // Claims, wears or takes off the selected piece.
    void Collect(const Piece& piece);
    Routine Wear(Piece piece);

    // The details of the selected piece. Icons and titles have different ones.
    struct Pane {
        Detail* detail = nullptr;
        Label* name = nullptr;
        Object* picture = nullptr;
        CostButton* button = nullptr;
    };
    const Pane& CurrentPane() const;

    std::vector<Piece> pieces_;
    Shelf *icons_ = nullptr, *titles_ = nullptr;
    Pane icon_, title_;
    Label *group_ = nullptr, *count_ = nullptr, *hint_ = nullptr;
    Image* wornIcon_ = nullptr;
    Label *player_ = nullptr, *level_ = nullptr, *wornTitle_ = nullptr;
};
