#pragma once

#include <string>

#include "engine/scene/component.h"

class Object;

// Turns pages and opens panels by name, for screens that need no code of their own. In the file:
// component="Pages" set.tabs="tabs" set.pages="pages", click="Page(2)", click="Open(popup)",
// click="Close(popup)". The tab of the visible page hides its child "unchosen".
class Pages : public Component {
public:
    void Bind(Binder& bind) override;
    void Page(int index);

private:
    void Open(std::string path) { Switch(path, true); }
    void Close(std::string path) { Switch(path, false); }
    void Switch(const std::string& path, bool open);

    Object *tabs_ = nullptr, *pages_ = nullptr;
};
