#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "ui/plan/rank_row.h"

class RecyclingView;

// A ranking of any length, with the own row pinned below it. With set.podium="true" its first three stand on
// a podium that scrolls with the others. A tap on a row opens the player's page.
class RankingList : public Component {
public:
    std::function<void(const RankEntry& entry)> onTap;  // in place of that, such as for guilds

    // An empty one says so once it is `known`: the server has told it.
    void Show(std::vector<RankEntry> ranks, std::optional<RankEntry> own, bool known);

    void Bind(Binder& bind) override;

private:
    int OnPodium() const;  // how many stand on it
    void Tapped(const RankEntry& entry);
    void DrawCell(Object& cell, int n);

    RecyclingView* list_ = nullptr;
    RankRow* own_ = nullptr;
    Object* empty_ = nullptr;
    bool podium_ = false;
    std::vector<RankEntry> ranks_;
};
