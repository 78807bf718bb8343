#pragma once

#include "engine/scene/object.h"

class ScrollView;

// Arrows beside a row of tabs, as long as there is more on that side.
class TabWrapTop : public Component {
public:
    void OffArrow();  // all tabs fit: the row stands
    void OnArrow();
    void OnScrollChanged(Vec2 position);
    void Bind(Binder& bind) override;

private:
    ScrollView* scrollTopBar = nullptr;
    Object *leftArrow = nullptr, *rightArrow = nullptr;
};
