#pragma once

#include <vector>

#include "engine/scene/component.h"

class Canvas;

// The cartoon that opens the game: pages of cuts that come one a tap. A player sees it once.
class Prologue : public Component {
public:
    static bool Due();  // the player is new and hasn't read it
    Routine Play();     // ends with the story, while its sheet still fades

    void Bind(Binder& bind) override;

private:
    void Next();
    void Finish();
    void ShowCut(Object* cut);

    Canvas* canvas_ = nullptr;
    Object *sheet_ = nullptr, *pages_ = nullptr;
    std::vector<Object*> cuts_;  // of all pages, in their order
    size_t shown_ = 0;
    double nextTap_ = 0;  // game time from which a tap counts
    bool finished_ = false;
};
