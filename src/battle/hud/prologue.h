#pragma once

#include <vector>

#include "engine/scene/component.h"

class Canvas;

// The comic that opens the game. Each tap shows the next panel. A player who has read or skipped it doesn't
// see it again.
class Prologue : public Component {
public:
    static bool IsDue();  // The player is new and hasn't read it.
    Routine Play();       // Ends after the last panel, while the comic still fades out.

    void Bind(Binder& bind) override;

private:
    void ShowNext();
    void Finish();
    void ShowPanel(Object* panel);

    Canvas* canvas_ = nullptr;
    Object *sheet_ = nullptr, *pages_ = nullptr;
    std::vector<Object*> panels_;  // The panels of all pages, in their order.
    size_t shownCount_ = 0;
    double nextTapTime_ = 0;  // Game time before which taps are ignored.
    bool finished_ = false;
};
