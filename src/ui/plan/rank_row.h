#pragma once

#include <functional>
#include <string>

#include "ui/plan/player_row.h"

class TierBadge;

// What a row of a ranking shows.
struct RankEntry {
    int rank = 0;  // 0 means not ranked yet.
    PlayerSummary player;
    std::string points;          // "1,425 RP"
    std::string note;            // A line below the points, such as the number of tries.
    int tier = 0;                // The arena tier; 0 shows none.
    int outfit = 0, weapon = 0;  // The looks of a player on the podium.
    bool selected = false;       // The screen shows this entry's details.
};

// A row of a RankingList. The first three have medals.
class RankRow : public Component {
public:
    std::function<void(const RankEntry& entry)> onTap;

    void Show(const RankEntry& entry);

    void Bind(Binder& bind) override;

private:
    RankEntry entry_;
    PlayerRow* player_ = nullptr;
    Image* medal_ = nullptr;
    Label *rank_ = nullptr, *points_ = nullptr, *note_ = nullptr;
    TierBadge* tier_ = nullptr;
    Object* selectionFrame_ = nullptr;
};
