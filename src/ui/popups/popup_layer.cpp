#include "ui/popups/popup_layer.h"

#include <algorithm>

#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PopupLayer)

void PopupLayer::Opened(const Component* popup) {
    if (std::ranges::find(open_, popup) == open_.end()) open_.push_back(popup);
    Refresh();
}

void PopupLayer::Closed(const Component* popup) {
    std::erase(open_, popup);
    Refresh();
}

void PopupLayer::SetVisible(bool visible) {
    visible_ = visible;
    Refresh();
}

void PopupLayer::Refresh() {
    if (auto* canvas = object->Get<Canvas>()) canvas->SetEnabled(visible_ && AnyOpen());
}
