/*
 * Hands texts to popups that are bound once and used again. Messages and questions each search
 * their own pool for a popup that isn't open, while a toast goes straight to one of three fixed
 * places. Closing passes the group number on to the open popups of one pool.
 */
#include "ui/main/main_popups.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(MainPopups)

namespace {

// Returns null for an empty pool or one whose popups are all open, so callers must test the
// result.
template <class Popup>
Popup* FirstFree(const std::vector<Popup*>& pool) {
    auto free = std::ranges::find_if(pool, [](Popup* popup) { return !popup->IsOpen(); });
    return free == pool.end() ? nullptr : *free;
}

template <class Popup>
void CloseGroup(const std::vector<Popup*>& pool, int group) {
    for (Popup* popup : pool)
        if (popup->IsOpen()) popup->CloseGroup(group);
}

}  // namespace

void MainPopups::Bind(Binder& bind) {
    bind.Parts("popup1Buttons", pp1Buttons);
    bind.Parts("popup2Buttons", pp2Buttons);
    bind.Part("toastTop", toastTop);
    bind.Part("toastMiddle", toastMiddle);
    bind.Part("toastBottom", toastBottom);
}

void MainPopups::OpenMessage(PopupText text, PopupRules rules) {
    // A lost connection spoils many requests; the player reads of it once.
    if (std::ranges::any_of(pp1Buttons, [&](MessagePopup* popup) { return popup->IsSaying(text); })) return;
    // The text is moved only here, after the search for a duplicate has read it.
    if (auto* popup = FirstFree(pp1Buttons)) popup->Open(std::move(text), rules);
}

void MainPopups::OpenQuestion(PopupText text, int group) {
    if (auto* popup = FirstFree(pp2Buttons)) popup->Open(std::move(text), group);
}

void MainPopups::CloseMessages(int group) {
    CloseGroup(pp1Buttons, group);
}

void MainPopups::CloseQuestions(int group) {
    CloseGroup(pp2Buttons, group);
}

void MainPopups::OpenToast(std::string text, float seconds, int type) {
    // 0 is the middle and -1 the bottom; any other type goes to the top.
    Toast* toast = type == 0 ? toastMiddle : type == -1 ? toastBottom : toastTop;
    toast->Open(std::move(text), seconds);
}
