#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"

class GoodsAttendItem;
struct AttendReward;

// A board of daily gifts, for 7, 10 or 14 days. Its cells share its rectangle.
class DayBoard : public Component {
public:
    std::function<void(int day)> onClaim;

    // Ticks the first `claimed` days. If `open` is true, the next one can be claimed.
    void Show(const std::vector<AttendReward>& days, int claimed, bool open);

    void Bind(Binder& bind) override;

private:
    void Divide(int days) const;
    void ShowDay(GoodsAttendItem& cell, const AttendReward& day, bool special);

    std::vector<GoodsAttendItem*> cells_;
};
