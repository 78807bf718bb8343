#include "ui/popups/popup_layer.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PopupLayer)

namespace {

Ref<PopupLayer> shown;  // The layer that was created last.

}  // namespace

void PopupLayer::Bind(Binder& bind) {
    bind.Parts("", popups_);
}

void PopupLayer::Created() {
    shown = this;
    Refresh();
}

std::vector<GamePopup*> PopupLayer::All() {
    return shown ? shown->popups_ : std::vector<GamePopup*>();
}

std::vector<GamePopup*> PopupLayer::Stack() {
    std::vector<GamePopup*> stack = All();
    std::erase_if(stack, [](const GamePopup* popup) { return !popup->IsOpen() || popup->Code() == 0; });
    return stack;
}

void PopupLayer::CloseAll() {
    for (GamePopup* popup : All())
        if (popup->IsOpen()) popup->Close();
}

void PopupLayer::SetVisible(bool visible) {
    if (!shown) return;
    if (!visible)
        for (GamePopup* popup : Stack()) popup->LayerHidden();
    shown->visible_ = visible;
    shown->Refresh();
}

void PopupLayer::Opened(const GamePopup& popup) {
    if (std::ranges::find(open_, &popup) == open_.end()) open_.push_back(&popup);
    Refresh();
}

void PopupLayer::Closed(const GamePopup& popup) {
    std::erase(open_, &popup);
    Refresh();
}

void PopupLayer::Refresh() {
    if (auto* canvas = object->Get<Canvas>()) canvas->SetEnabled(visible_ && !open_.empty());
}
