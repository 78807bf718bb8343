/*
 * Keeps the popups of the current scene and turns their canvas on and off. The static methods work
 * on the layer created last and find nothing if there is none. Opened and Closed maintain the list
 * of open popups, and each change of it or of the visibility ends in Refresh.
 */
#include "ui/popups/popup_layer.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PopupLayer)

namespace {

Ref<PopupLayer> currentLayer;  // The layer that was created last.

}  // namespace

void PopupLayer::Bind(Binder& bind) {
    bind.Parts("", popups_);
}

void PopupLayer::Created() {
    currentLayer = this;
    Refresh();
}

// Returns a copy of the list, so callers may open and close popups while they loop over it.
std::vector<GamePopup*> PopupLayer::All() {
    return currentLayer ? currentLayer->popups_ : std::vector<GamePopup*>();
}

std::vector<GamePopup*> PopupLayer::OpenPopups() {
    std::vector<GamePopup*> stack = All();
    std::erase_if(stack, [](const GamePopup* popup) { return !popup->IsOpen() || popup->Code() == 0; });
    return stack;
}

void PopupLayer::CloseAll() {
    // Goes through All instead of OpenPopups, so that popups without a code are closed, too.
    for (GamePopup* popup : All())
        if (popup->IsOpen()) popup->Close();
}

void PopupLayer::SetVisible(bool visible) {
    if (!currentLayer) return;
    // Popups are told only when they get hidden, not when they reappear, and those without a code
    // aren't told.
    if (!visible)
        for (GamePopup* popup : OpenPopups()) popup->OnPopupsHidden();
    currentLayer->visible_ = visible;
    currentLayer->Refresh();
}

void PopupLayer::Opened(const GamePopup& popup) {
    if (std::ranges::find(openPopups_, &popup) == openPopups_.end()) openPopups_.push_back(&popup);
    Refresh();
}

void PopupLayer::Closed(const GamePopup& popup) {
    std::erase(openPopups_, &popup);
    Refresh();
}

void PopupLayer::Refresh() {
    if (auto* canvas = object->Get<Canvas>()) canvas->SetEnabled(visible_ && !openPopups_.empty());
}
