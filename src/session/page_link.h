#pragma once

#include <string>
#include <vector>

#include "engine/base/routine.h"
#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"

// Pages that the game opens in the browser. A text names each: "https://…", a file that the server hands out,
// such as "terms.html#en", or "-" as long as nobody has written the page.
namespace WebPage {

std::string AddressOf(const std::string& key);  // empty where there is no page
void Open(const std::string& key);

}  // namespace WebPage

// A button that opens a page, by click="OpenPage(url_terms)". It is hidden as long as none of the pages in
// set.pages exists.
class PageLink : public Component, public PlayListener {
public:
    void Bind(Binder& bind) override;
    void LanguageChanged() override { ShowIfThere(); }

private:
    void ShowIfThere();
    Routine OpenPage(std::string key);

    std::vector<std::string> pages_;
};
