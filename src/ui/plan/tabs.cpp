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

void TabButton::View::Bind(Binder& bind) {
    bind.Value("amounts", amounts);
    bind.Value("help", help);
    bind.Value("backdrop", backdrop);
    bind.Value("code", code);
    bind.Value("jump", jumps);
}

void TabButton::Bind(Binder& bind) {
    Image* picture = nullptr;
    bind.Part("", picture);
    if (picture) plain_ = picture->GetSprite();
    bind.Value("chosen", chosen_);
    view.Bind(bind);
    bind.Part("badge", badge_);
    bind.Part("lock", lock_);
    std::vector<std::string> paths;
    bind.Value("shows", paths);
    for (const std::string& path : paths) {
        Object* page = nullptr;
        for (Object* ancestor = object->Parent(); ancestor && !page; ancestor = ancestor->Parent())
            page = ancestor->Find(path);
        if (!page) bind.Part(path, page);  // Reports the missing object.
        if (page) pages_.push_back(page);
    }
}

void TabButton::SetBadge(bool shown) {
    badge_->SetActive(shown);
}

void TabButton::SetLock(std::string reason) {
    lockedBy_ = std::move(reason);
    lock_->SetActive(Locked());
}

void TabButton::SetChosen(bool selected) {
    object->Get<Image>()->SetSprite(selected ? chosen_ : plain_);
}

void Tabs::Bind(Binder& bind) {
    bind.Parts("", buttons_);
    bind.Event("choose", onChoose);
    for (int tab = 0; tab < Count(); ++tab)
        At(tab).object->Get<Button>()->onClick = [this, tab] { Tapped(tab); };
}

bool Tabs::Choose(int tab) {
    if (tab < 0 || tab >= Count()) return false;
    if (At(tab).Locked()) {
        Toast::Open(At(tab).lockedBy_);
        return false;
    }
    if (tab == chosen_) return true;
    chosen_ = tab;
    Draw();
    ViewChanges::Note();
    if (onChoose) onChoose(tab);
    return true;
}

void Tabs::Tapped(int tab) {
    if (tab == chosen_ || (mayChoose && !mayChoose(tab))) return;
    ButtonSound::Play();
    Choose(tab);
}

void Tabs::Draw() {
    for (int tab = 0; tab < Count(); ++tab) {
        At(tab).SetChosen(tab == chosen_);
        for (Object* page : At(tab).pages_) page->SetActive(std::ranges::count(At(chosen_).pages_, page) > 0);
    }
}
