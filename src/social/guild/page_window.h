#pragma once

#include <functional>
#include <string>

#include "engine/scene/object.h"

class Label;
class Lines;
class SetPicker;

// A window over the guild's screen with several pages of the same kind, such as one for each level. A button
// with click="Back" closes it like the back key.
class PageWindow : public Component {
public:
    struct Pages {
        std::string title;
        int count = 0, first = 0;
        std::function<std::string(int page)> nameOf;
        std::function<void(Lines& lines, int page)> write;
    };

    void Open(Pages pages);
    void Close();
    bool IsOpen() const { return object->ActiveSelf(); }

    void Bind(Binder& bind) override;

private:
    void Draw(int page);

    Label* title_ = nullptr;
    SetPicker* picker_ = nullptr;
    Lines* lines_ = nullptr;
    Pages pages_;
};
