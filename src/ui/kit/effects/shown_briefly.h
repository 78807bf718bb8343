#pragma once

#include "engine/scene/object.h"

// Something that appears for a while. Showing it again begins its time anew.
class ShownBriefly : public Component {
public:
    void ShowFor(float seconds);  // of game time
    void Hide() { object->SetActive(false); }
    bool IsOn() const { return object->ActiveSelf(); }
    void Frame() override;

private:
    float left_ = 0;
};
