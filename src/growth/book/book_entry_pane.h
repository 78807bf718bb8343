#pragma once

#include <string>
#include <string_view>

#include "engine/base/routine.h"

class Binder;
class CostButton;
class DetailPane;
class PlanScreen;
struct dBook;

// The details of an entry of the monster book: how often the monster was killed, notes, habitats, and the
// button that raises the entry's level.
class BookEntryPane : public RoutineHost {
public:
    explicit BookEntryPane(PlanScreen& screen) : screen_(screen) {}
    ~BookEntryPane() override { StopAllRoutines(); }

    // `levelUpHandler` is the name of the handler that the pane's button calls.
    void Bind(Binder& bind, const std::string& path, std::string_view levelUpHandler);
    void Draw(const dBook* book);  // Null hides the pane.

    static std::string NameOf(const dBook& book);

private:
    void DrawProgress(const dBook& book);
    Routine LevelUpBook();

    PlanScreen& screen_;
    int bookId_ = 0;
    DetailPane* detail_ = nullptr;
    CostButton* levelUpButton_ = nullptr;
};
