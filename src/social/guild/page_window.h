#pragma once

#include <functional>
#include <string>

#include "engine/scene/object.h"

class Label;
class Lines;
class SetPicker;

// A window over the guild's screen that tells the same of several things, one page each: of levels, or of
// bands of ranks. Its file may say click="Back", which closes it as the back key does.
class PageWindow : public Component {
public:
    struct Pages {
        std::string title;
        int count = 0, first = 0;  // `first` is the one that it opens at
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
