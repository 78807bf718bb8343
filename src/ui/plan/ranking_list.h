#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "ui/plan/rank_row.h"

class RecyclingView;

// A ranking of any length. The player's own row stays visible below it. With set.podium="true" the first
// three stand on a podium, which scrolls with the rows. A tap on a row opens that player's page.
class RankingList : public Component {
public:
    std::function<void(const RankEntry& entry)> onTap;  // If set, called instead of opening the page.

    // `loaded` is true once the server has answered. Only then a note says that there are no ranks.
    void Show(std::vector<RankEntry> ranks, std::optional<RankEntry> ownEntry, bool loaded);

    void Bind(Binder& bind) override;

private:
    int PodiumCount() const;
    void OnTap(const RankEntry& entry);
    void DrawCell(Object& cell, int index);

    RecyclingView* list_ = nullptr;
    RankRow* ownRow_ = nullptr;
    Object* emptyNote_ = nullptr;
    bool hasPodium_ = false;
    std::vector<RankEntry> ranks_;
};
