/*
 * Shows a text in a scrolling page and makes the popup as high as the text needs, within limits.
 * Open sets the text first, because the height is measured from the label.
 */
#include "ui/popups/help_popup.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(HelpPopup)

namespace {

constexpr float VerticalPadding = 140;  // The space above and below the text, together.

}  // namespace

void HelpPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("page", scrollView_);
    // Replaces the label that GamePopup::Bind looked up, so Show writes into the page. It must
    // come after that call.
    bind.Part("page/content/message", message_);
}

void HelpPopup::Open(std::string text) {
    auto* popup = PopupLayer::Find<HelpPopup>();
    if (!popup) return;
    popup->Show({.message = std::move(text)}, {"title_help"});
    popup->scrollView_->SetOffset({});
    // A text 200 high gives 340. Above 460 the popup stays at 600 and the player scrolls.
    popup->SetHeight(std::clamp(popup->message_->TextSize().y + VerticalPadding, 260.f, 600.f));
}
