#pragma once

#include <string>

#include "engine/scene/component.h"

class Object;

// Shows pages by index and opens panels by path, for screens that need no code of their own. In a screen
// file: component="Pages" set.tabs="tabs" set.pages="pages", click="Page(2)", click="Open(popup)",
// click="Close(popup)". The tab of the visible page hides its child "unchosen".
class Pages : public Component {
public:
    void Bind(Binder& bind) override;
    void ShowPage(int index);

private:
    void OpenPanel(std::string path) { SetPanelOpen(path, true); }
    void ClosePanel(std::string path) { SetPanelOpen(path, false); }
    void SetPanelOpen(const std::string& path, bool open);

    Object *tabs_ = nullptr, *pages_ = nullptr;
};
