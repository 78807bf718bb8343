#pragma once

#include "engine/scene/component.h"

// Announces something over the field: springs in, stays for a moment and goes by itself. Showing it again
// begins anew.
class BriefBanner : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;

private:
    float seconds_ = 1.6f;
};
