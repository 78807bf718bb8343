#pragma once

#include <string>

#include "engine/scene/component.h"

class Image;
class Label;

// An event in the list: its banner, its name, and the time until it begins or ends, or the player's
// progress.
class EventRow : public Component {
public:
    struct Event {
        std::string banner, name, note;
        bool locked = false;  // True before the event begins.
        bool badge = false;
    };

    void Show(const Event& event);

    void Bind(Binder& bind) override;

private:
    Image *background_ = nullptr, *banner_ = nullptr;
    Label *name_ = nullptr, *note_ = nullptr;
    Object *lock_ = nullptr, *badge_ = nullptr, *selectionFrame_ = nullptr;
};
