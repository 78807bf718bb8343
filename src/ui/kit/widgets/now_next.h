#pragma once

#include <string>

#include "engine/scene/component.h"

class Label;

// A value as it is, white, and as the next step makes it, green. Either may be left out, and the arrow with
// it.
class NowNext : public Component {
public:
    void Set(std::string now, std::string next = {});
    void Jump();  // the step was taken

    void Bind(Binder& bind) override;

private:
    Label *now_ = nullptr, *next_ = nullptr;
    Object* arrow_ = nullptr;
};
