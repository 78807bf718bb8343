#pragma once

#include <string>
#include <vector>

#include "engine/base/routine.h"
#include "engine/scene/component.h"
#include "ui/kit/game_listener.h"

// A button that opens a web page in the browser, with click="OpenPage(url_terms)". The text of that key is
// the page's address: "https://…", or a file in the content bucket such as "terms.html#en". It is "-" while
// the page doesn't exist. The button is hidden while none of the pages in set.pages exists.
class PageLink : public Component, public GameListener {
public:
    void Bind(Binder& bind) override;
    void LanguageChanged() override { UpdateVisibility(); }

private:
    void UpdateVisibility();
    Routine OpenPage(std::string key);

    std::vector<std::string> pages_;
};
