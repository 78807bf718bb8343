#pragma once

#include "engine/scene/object.h"

// Shows an object for some time. Showing it again restarts the time.
class TimedVisibility : public Component {
public:
    void ShowFor(float seconds);  // Counts game time.
    void Hide() { object->SetActive(false); }
    bool IsOn() const { return object->IsActiveSelf(); }
    void Frame() override;

private:
    float remainingSeconds_ = 0;
};
