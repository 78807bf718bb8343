#pragma once

#include <string>

#include "engine/scene/component.h"

class Label;

// Above a shelf: what all its pieces come to together, and the bonus that this gives. Its title is its key.
class TotalStrip : public Component {
public:
    void Show(std::string progress, std::string bonus);

    void Bind(Binder& bind) override;

private:
    Label *progress_ = nullptr, *bonus_ = nullptr;
};
