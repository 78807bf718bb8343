#pragma once

#include <string>

#include "engine/scene/component.h"

class Label;

// A strip above a list, with the total of all its items and the bonus for that total. Its title is the text
// that the attribute `key` names.
class TotalStrip : public Component {
public:
    void Show(std::string progress, std::string bonus);

    void Bind(Binder& bind) override;

private:
    Label *progress_ = nullptr, *bonus_ = nullptr;
};
