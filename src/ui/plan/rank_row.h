#pragma once

#include <functional>
#include <string>

#include "ui/plan/player_row.h"

class TierBadge;

// A line of a ranking.
struct RankEntry {
    int rank = 0;  // 0: not ranked yet
    RowFace who;
    std::string points;          // as they are written: "1,425 RP"
    std::string note;            // below them, such as the tries
    int tier = 0;                // of the arena
    int outfit = 0, weapon = 0;  // what a player wears on the podium
    bool chosen = false;         // the screen tells more about it
};

// A row of a RankingList: the first three have medals.
class RankRow : public Component {
public:
    std::function<void(const RankEntry& entry)> onTap;

    void Show(const RankEntry& entry);

    void Bind(Binder& bind) override;

private:
    RankEntry entry_;
    PlayerRow* who_ = nullptr;
    Image* medal_ = nullptr;
    Label *rank_ = nullptr, *points_ = nullptr, *note_ = nullptr;
    TierBadge* tier_ = nullptr;
    Object* select_ = nullptr;
};
