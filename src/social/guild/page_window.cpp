/*
 * Shows a title, a page picker and the lines of the picked page, all supplied by the caller of
 * Open.
 */
#include "social/guild/page_window.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/info_lines.h"

REGISTER_COMPONENT(PageWindow)

void PageWindow::Bind(Binder& bind) {
    bind.Part("title", title_);
    bind.Part("picker", picker_);
    bind.Part("lines", lines_);
    picker_->onSelect = [this](int page) { Draw(page); };
}

void PageWindow::Open(Content content) {
    ButtonSound::Play();
    // Kept as a member, because the picker calls writePage long after Open has returned. The
    // caller must set writePage, since calling an empty std::function throws.
    content_ = std::move(content);
    object->SetActive(true);
    title_->SetText(content_.title);
    picker_->getName = content_.getPageName;
    picker_->Show(content_.pageCount, content_.initialPage);
    Draw(content_.initialPage);
    ViewChanges::Add();
}

void PageWindow::Close() {
    object->SetActive(false);
}

void PageWindow::Draw(int page) {
    content_.writePage(lines_->Clear(), page);
}
