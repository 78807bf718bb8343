#pragma once

#include <functional>
#include <string>

#include "engine/scene/object.h"

class Label;
class InfoLines;
class SetPicker;

// A window over the guild's screen with several pages of the same kind, such as one for each level. A button
// with click="Back" closes it like the back key.
class PageWindow : public Component {
public:
    struct Content {
        std::string title;
        int pageCount = 0, initialPage = 0;
        std::function<std::string(int page)> getPageName;
        std::function<void(InfoLines& lines, int page)> writePage;
    };

    void Open(Content content);
    void Close();
    bool IsOpen() const { return object->IsActiveSelf(); }

    void Bind(Binder& bind) override;

private:
    void Draw(int page);

    Label* title_ = nullptr;
    SetPicker* picker_ = nullptr;
    InfoLines* lines_ = nullptr;
    Content content_;
};
