/*
 * Shows a text in a scroll view, with a default title and a close button.
 */
#include "ui/qz_pp_help.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(QZPpHelp)

void QZPpHelp::Bind(Binder& bind) {
    bind.Part("txtTitle", txtTitle);
    bind.Part("Sv/content/txtMsg", txtMsg);
    bind.Part("Sv", scroll_);
    BindClose(bind);
}

void QZPpHelp::Open(std::string text) {
    QZPopup::Open({.message = std::move(text)}, {"title_help", nullptr, nullptr});
    // The view may still be scrolled from the last text, so each opening resets it.
    scroll_->SetOffset({});
}
