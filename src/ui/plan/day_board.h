#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"

class GoodsAttendItem;
struct AttendReward;

// A board of daily gifts for up to 14 days. Its cells fill its rectangle, in as many columns as the file
// says.
class DayBoard : public Component {
public:
    std::function<void(int day)> onClaim;

    // Shows the first `claimedDays` days as claimed. If `canClaimNext` is true, the next day can be claimed.
    void Show(const std::vector<AttendReward>& days, int claimedDays, bool canClaimNext);

    void Bind(Binder& bind) override;

private:
    void FitCells(int days) const;
    void ShowDay(GoodsAttendItem& cell, const AttendReward& day, bool special);

    std::vector<GoodsAttendItem*> cells_;
};
