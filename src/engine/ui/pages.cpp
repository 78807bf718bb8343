/*
 * Switches between sibling pages and opens or closes panels through handlers bound by name;
 * missing parts are simply skipped.
 */
#include "engine/ui/pages.h"

#include "engine/ui/binder.h"

void Pages::Bind(Binder& bind) {
    bind.Part("tabs", tabs_);
    bind.Part("pages", pages_);
    bind.On("Page", this, &Pages::ShowPage);
    bind.On("Open", this, &Pages::OpenPanel);
    bind.On("Close", this, &Pages::ClosePanel);
    // Needs the parts bound above, and leaves only the first page active.
    ShowPage(0);
}

void Pages::ShowPage(int index) {
    for (int i = 0; tabs_ && i < tabs_->ChildCount(); ++i)
        if (Object* dim = tabs_->Child(i)->Child("unchosen")) dim->SetActive(i != index);
    for (int i = 0; pages_ && i < pages_->ChildCount(); ++i) pages_->Child(i)->SetActive(i == index);
}

void Pages::SetPanelOpen(const std::string& path, bool open) {
    if (Object* panel = object->Find(path)) panel->SetActive(open);
}
