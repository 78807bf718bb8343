#pragma once

#include "engine/scene/object.h"

class ScrollView;

// Arrows beside a row of tabs, as long as there is more on that side.
// Not used by the game today.
class TabArrows : public Component {
public:
    void Fix();  // all tabs fit: the row stands
    void LetScroll();
    void Scrolled(Vec2 position);
    void Bind(Binder& bind) override;

private:
    ScrollView* tabs_ = nullptr;
    Object *leftArrow_ = nullptr, *rightArrow_ = nullptr;
};
