#pragma once

#include <vector>

#include "data/records/quests.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class DetailPane;
class GoodsItem;
class Image;
class Label;
class SelectableList;

// The icons and titles that a player can earn. Other players see those that he wears.
class ProfileScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void Refresh() override;
    void GameEntered() override;
    void EveryMinute() override;

private:
    // An icon or a title.
    struct Piece {
        int type = 0, id = 0;  // Goods type and id.
        bool owned = false, canClaim = false;
        nAchievement goal;

        bool IsWorn() const;
        Color NameColor() const;
    };

    void Opened(const ScreenArguments& arguments) override;
    void TabEntered() override;
    void Draw() override;
    bool TabHasBadge(int tab) const override;

    static void UpdateBadges();
    std::vector<Piece> PiecesOfTab() const;
    SelectableList& CurrentList() const;
    void DrawPlayer();
    void DrawDetail(const Piece& piece);
    void DrawIcon(GoodsItem& tile, int index) const;
    void DrawTitle(Object& row, int index) const;
    void ShowTotals();   // Shows the sums of the effects of all owned titles.
    void UseSelected();  // Claims, wears or takes off the selected piece.
    void ClaimPiece(const Piece& piece);
    Routine Wear(Piece piece);

    // The details of the selected piece. Icons and titles have different ones.
    struct Pane {
        DetailPane* detail = nullptr;
        Label* name = nullptr;
        Object* picture = nullptr;
        CostButton* button = nullptr;
    };
    const Pane& CurrentPane() const;

    std::vector<Piece> pieces_;
    SelectableList *icons_ = nullptr, *titles_ = nullptr;
    Pane iconPane_, titlePane_;
    Label *tabName_ = nullptr, *ownedCount_ = nullptr, *hint_ = nullptr;
    Image* wornIcon_ = nullptr;
    Label *playerName_ = nullptr, *level_ = nullptr, *wornTitle_ = nullptr;
};
