#pragma once

#include "engine/scene/component.h"

// Fills a layout with the buttons that the table of screens has for one place on the main layer, such as
// set.place="Menu". They are named after their screens, such as "openBag", and come before the children that
// the file gives the layout.
class EntryButtons : public Component {
public:
    void Bind(Binder& bind) override;
};
