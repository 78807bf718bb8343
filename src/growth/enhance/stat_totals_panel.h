#pragma once

#include "engine/scene/object.h"
#include "store/changes.h"

class InfoLines;

// Lists the hero's main stats in a panel that covers his picture, and updates them while he is trained.
class StatTotalsPanel : public Component {
public:
    bool IsShown() const { return object->IsActiveSelf(); }
    void Hide() { object->SetActive(false); }

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override;

private:
    void Toggle();
    void Draw();

    InfoLines* lines_ = nullptr;
    ListenerGuard strengthListener_, levelListener_;
};
