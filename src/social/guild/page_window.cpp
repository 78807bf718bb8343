#include "social/guild/page_window.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/lines.h"

REGISTER_COMPONENT(PageWindow)

void PageWindow::Bind(Binder& bind) {
    bind.Part("title", title_);
    bind.Part("picker", picker_);
    bind.Part("lines", lines_);
    picker_->onPick = [this](int page) { Draw(page); };
}

void PageWindow::Open(Pages pages) {
    ButtonSound::Play();
    pages_ = std::move(pages);
    object->SetActive(true);
    title_->SetText(pages_.title);
    picker_->nameOf = pages_.nameOf;
    picker_->Show(pages_.count, pages_.first);
    Draw(pages_.first);
    ViewChanges::Note();
}

void PageWindow::Close() {
    object->SetActive(false);
}

void PageWindow::Draw(int page) {
    pages_.write(lines_->Clear(), page);
}
