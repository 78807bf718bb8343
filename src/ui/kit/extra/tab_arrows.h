#pragma once

#include "engine/scene/object.h"

class ScrollView;

// Shows an arrow at each end of a row of tabs that can be scrolled further. Not used by the game today.
class TabArrows : public Component {
public:
    void DisableScrolling();  // Call it if all tabs fit into the row.
    void EnableScrolling();
    void UpdateArrows(Vec2 scrollFraction);
    void Bind(Binder& bind) override;

private:
    ScrollView* tabs_ = nullptr;
    Object *leftArrow_ = nullptr, *rightArrow_ = nullptr;
};
