#include "ui/popups/help_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(HelpPopup)

void HelpPopup::Bind(Binder& bind) {
    bind.Part("txtTitle", txtTitle);
    bind.Part("Sv/content/txtMsg", txtMsg);
    bind.Part("Sv", scroll_);
    BindClose(bind);
}

void HelpPopup::Open(std::string text) {
    GamePopup::Open({.message = std::move(text)}, {"title_help", nullptr, nullptr});
    scroll_->SetOffset({});
}
