#pragma once

#include <string>
#include <string_view>

#include "engine/base/routine.h"

class Binder;
class CostButton;
class Detail;
class PlanScreen;
struct dBook;

// An entry of the book in detail: its kills, its notes, where it lives, and the button that raises it.
class EntryPane : public RoutineHost {
public:
    explicit EntryPane(PlanScreen& screen) : screen_(screen) {}
    ~EntryPane() override { StopAllRoutines(); }

    void Bind(Binder& bind, const std::string& path, std::string_view raise);  // its button calls that
    void Draw(const dBook* book);                                              // null hides it

    static std::string NameOf(const dBook& book);

private:
    void DrawProgress(const dBook& book);
    Routine Raise();

    PlanScreen& screen_;
    int book_ = 0;
    Detail* detail_ = nullptr;
    CostButton* raise_ = nullptr;
};
