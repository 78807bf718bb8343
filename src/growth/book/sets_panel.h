#pragma once

#include <functional>

#include "engine/scene/object.h"

class Lines;
class RecyclingView;
class Tabs;
struct dBookSet;

// The book's sets in rows, filtered by their effect, and what all of them add up to.
class SetsPanel : public Component {
public:
    std::function<void(int set)> onRaise;
    std::function<void(int book)> onMember;

    void Enter();
    void Draw();
    void ShowFirstReady();
    static bool AnyReady(int filter = 0);

    void Bind(Binder& bind) override;

private:
    const dBookSet& At(int n) const;
    void DrawRow(Object& row, const dBookSet& set);
    void DrawRaise(Object& row, const dBookSet& set);

    Tabs* filters_ = nullptr;
    RecyclingView* list_ = nullptr;
    Lines* totals_ = nullptr;
};
