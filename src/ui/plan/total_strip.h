#pragma once

#include <string>

#include "engine/scene/component.h"

class Label;

// A strip above a shelf with the total of all its items and the bonus for it. Its key is the title.
class TotalStrip : public Component {
public:
    void Show(std::string progress, std::string bonus);

    void Bind(Binder& bind) override;

private:
    Label *progress_ = nullptr, *bonus_ = nullptr;
};
