#pragma once

#include "engine/scene/component.h"

// Fills a layout with the buttons that the table of screens gives to one place: set.place="Menu". They are
// named after their screens, "openBag", and stand before the children that the file gives it.
class EntryButtons : public Component {
public:
    void Bind(Binder& bind) override;
};
