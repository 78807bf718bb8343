#pragma once

#include "engine/scene/object.h"
#include "store/changes.h"

class Lines;

// All of the hero's totals, over the stage. They run along while he is trained.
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
    Listening strength_, level_;
};
