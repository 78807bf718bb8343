/*
 * Merges popups and screens into one list, the topmost first, and serves the back key from it. The
 * list is built anew for each call, so it holds no state between calls, and its pointers are meant
 * for immediate use.
 */
#include "ui/screens/views.h"

#include <algorithm>

#include "ui/kit/effects/fade.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/popup_layer.h"
#include "ui/screens/screens.h"

namespace {

// An open popup or screen; the other pointer is null.
struct OpenView {
    int code = 0;
    GamePopup* popup = nullptr;
    GameScreen* screen = nullptr;
    bool operator==(const OpenView&) const = default;
};

// Returns all open views, the topmost first.
std::vector<OpenView> OpenViews() {
    std::vector<OpenView> views;
    // Inserting at the front reverses the popups' order, so the last one listed becomes the
    // topmost.
    for (GamePopup* popup : PopupLayer::OpenPopups()) views.insert(views.begin(), {popup->Code(), popup});
    // A screen with `overPopups` goes before the popups, any other after them.
    for (GameScreen* screen : Screens::All())
        if (screen->IsOpen())
            views.insert(screen->Row().overPopups ? views.begin() : views.end(),
                         {screen->TopViewCode(), nullptr, screen});
    return views;
}

}  // namespace

int Views::TopCode() {
    if (Fade::IsOn()) return CoveredCode;
    for (const OpenView& view : OpenViews())
        if (view.popup || view.screen != Screens::Find("Menu")) return view.code;
    return 0;
}

int Views::Back() {
    if (InputCover::IsOn() || Fade::IsOn()) return CoveredCode;
    const std::vector<OpenView> views = OpenViews();
    if (views.empty()) return 0;
    if (views[0].popup)
        views[0].popup->Back();
    else
        views[0].screen->Back();
    return views[0].code;
}

void Views::CloseAll() {
    // Back may return a code without closing anything, so progress is judged by comparing the
    // stack before and after. An unchanged stack or a popup that wasn't there before ends the
    // loop.
    for (std::vector<OpenView> before = OpenViews(); Back() != 0;) {
        const std::vector<OpenView> after = OpenViews();
        const auto isNewPopup = [&](const OpenView& view) {
            return view.popup && std::ranges::count(before, view) == 0;
        };
        if (after == before || std::ranges::any_of(after, isNewPopup)) return;
        before = after;
    }
}
