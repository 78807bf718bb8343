#pragma once

#include <string>

#include "engine/scene/component.h"

class Label;

// A strip above a list, with a total of the list's items, such as "214 / 250", and the bonus for that total.
// The screen file sets the strip's title with the attribute `key`.
class TotalStrip : public Component {
public:
    void Show(std::string total, std::string bonus);

    void Bind(Binder& bind) override;

private:
    Label *total_ = nullptr, *bonus_ = nullptr;
};
