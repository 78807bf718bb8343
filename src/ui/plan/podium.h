/*
 * Declares a panel with three fixed winner places, each grouping an object, a figure and two
 * labels. It keeps a vector of ranking entries beside them, and its tap callback hands over a
 * whole entry.
 */
#pragma once

#include <array>
#include <functional>
#include <vector>

#include "ui/plan/rank_row.h"

class Avatar;

// Shows the first three players of a ranking, dressed as they are.
class Podium : public Component {
public:
    static constexpr int WinnerCount = 3;

    std::function<void(const RankEntry& entry)> onTap;

    void Show(const std::vector<RankEntry>& entries);

    void Bind(Binder& bind) override;

private:
    void OnTap(int index);

    struct Winner {
        Object* object = nullptr;
        Avatar* figure = nullptr;
        Label *name = nullptr, *points = nullptr;
    };
    std::array<Winner, WinnerCount> winners_;
    std::vector<RankEntry> entries_;
};
