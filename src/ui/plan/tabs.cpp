/*
 * Runs a group of tab buttons and the pages they show. TabButton looks up its pages and sprites
 * when bound, and Tabs holds the selected index and applies it to all buttons and pages in Draw. A
 * tap goes through OnTap to Select, which code can also call directly, without the canSelect
 * question and the sound.
 */
#include "ui/plan/tabs.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(TabButton)
REGISTER_COMPONENT(Tabs)

void TabButton::Settings::Bind(Binder& bind) {
    bind.Value("amounts", amounts);
    bind.Value("help", help);
    bind.Value("backdrop", backdrop);
    bind.Value("code", code);
    bind.Value("jump", jumps);
}

void TabButton::Bind(Binder& bind) {
    Image* picture = nullptr;
    bind.Part("", picture);
    // Remembers the file's own sprite, so that SetSelected can restore it.
    if (picture) normalSprite_ = picture->GetSprite();
    bind.Value("chosen", selectedSprite_);
    settings.Bind(bind);
    bind.Part("badge", badge_);
    bind.Part("lock", lockIcon_);
    std::vector<std::string> paths;
    bind.Value("shows", paths);
    for (const std::string& path : paths) {
        Object* page = nullptr;
        // Searches upwards, so the nearest ancestor that has the path wins.
        for (Object* ancestor = object->Parent(); ancestor && !page; ancestor = ancestor->Parent())
            page = ancestor->Find(path);
        if (!page) bind.Part(path, page);  // Reports the missing object.
        if (page) pages_.push_back(page);
    }
}

void TabButton::SetBadge(bool shown) {
    badge_->SetActive(shown);
}

void TabButton::SetLockReason(std::string reason) {
    lockReason_ = std::move(reason);
    lockIcon_->SetActive(IsLocked());
}

void TabButton::SetSelected(bool selected) {
    object->Get<Image>()->SetSprite(selected ? selectedSprite_ : normalSprite_);
}

void Tabs::Bind(Binder& bind) {
    bind.Parts("", buttons_);
    for (int tab = 0; tab < Count(); ++tab)
        At(tab).object->Get<Button>()->onClick = [this, tab] { OnTap(tab); };
}

bool Tabs::Select(int tab) {
    if (tab < 0 || tab >= Count()) return false;
    if (At(tab).IsLocked()) {
        Toast::Open(At(tab).lockReason_);
        return false;
    }
    // Selecting the current tab again succeeds, but doesn't call onSelect.
    if (tab == selected_) return true;
    selected_ = tab;
    Draw();
    ViewChanges::Add();
    // Called last, when selected_ and the pages already match the new tab.
    if (onSelect) onSelect(tab);
    return true;
}

void Tabs::OnTap(int tab) {
    if (tab == selected_ || (canSelect && !canSelect(tab))) return;
    ButtonSound::Play();
    Select(tab);
}

void Tabs::Draw() {
    for (int tab = 0; tab < Count(); ++tab) {
        At(tab).SetSelected(tab == selected_);
        for (Object* page : At(tab).pages_)
            page->SetActive(std::ranges::count(At(selected_).pages_, page) > 0);
    }
}
