#pragma once

#include <vector>

#include "engine/scene/component.h"

class Canvas;

// The comic that opens the game. Each tap shows the next panel. A player sees it only once.
class Prologue : public Component {
public:
    static bool Due();  // The player is new and hasn't read it.
    Routine Play();     // Ends after the last panel, while the comic still fades out.

    void Bind(Binder& bind) override;

private:
    void Next();
    void Finish();
    void ShowCut(Object* panel);

    Canvas* canvas_ = nullptr;
    Object *sheet_ = nullptr, *pages_ = nullptr;
    std::vector<Object*> cuts_;  // The panels of all pages, in their order.
    size_t shown_ = 0;
    double nextTap_ = 0;  // Game time before which taps are ignored.
    bool finished_ = false;
};
