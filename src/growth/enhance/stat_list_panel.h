#pragma once

#include "engine/scene/object.h"
#include "store/changes.h"

class Lines;

// Lists all stats of the hero over the stage, and updates them while he is trained.
class StatListPanel : public Component {
public:
    bool IsShown() const { return object->ActiveSelf(); }
    void Hide() { object->SetActive(false); }

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override;

private:
    void Toggle();
    void Draw();

    Lines* lines_ = nullptr;
    ListenerGuard strength_, level_;
};
