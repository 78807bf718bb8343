#pragma once

#include <string>
#include <string_view>

#include "engine/base/routine.h"

class Binder;
class CostButton;
class Detail;
class PlanScreen;
struct dBook;

// The details of an entry of the monster book: its kills, notes and habitats, and the button that raises its
// level.
class EntryPane : public RoutineHost {
public:
    explicit EntryPane(PlanScreen& screen) : screen_(screen) {}
    ~EntryPane() override { StopAllRoutines(); }

    // `levelUpHandler` is the name that its button calls.
    void Bind(Binder& bind, const std::string& path, std::string_view levelUpHandler);
    void Draw(const dBook* book);  // Null hides the pane.

    static std::string NameOf(const dBook& book);

private:
    void DrawProgress(const dBook& book);
    Routine Raise();

    PlanScreen& screen_;
    int book_ = 0;
    Detail* detail_ = nullptr;
    CostButton* raise_ = nullptr;
};
