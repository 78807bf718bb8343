#pragma once

#include <string>
#include <vector>

#include "engine/base/routine.h"
#include "engine/scene/component.h"
#include "ui/kit/game_listener.h"

// Web pages that the game opens in the browser. The text of a page's key is its address: "https://…", or a
// file in the content bucket such as "terms.html#en". It is "-" while the page doesn't exist.
namespace WebPage {

std::string AddressOf(const std::string& key);  // Empty if the page doesn't exist.
void Open(const std::string& key);

}  // namespace WebPage

// A button that opens a web page with click="OpenPage(url_terms)". It is hidden while none of the pages in
// set.pages exists.
class PageLink : public Component, public GameListener {
public:
    void Bind(Binder& bind) override;
    void LanguageChanged() override { UpdateVisibility(); }

private:
    void UpdateVisibility();
    Routine OpenPage(std::string key);

    std::vector<std::string> pages_;
};
