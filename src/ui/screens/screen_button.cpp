/*
 * Lets a button show the state of a screen and open it. Bind reads the screen's name and the jump
 * from the file, or code sets the row through SetScreen. Every button enters itself in a shared
 * list, through which RefreshAll updates the badges, captions and locks.
 */
#include "ui/screens/screen_button.h"

#include "engine/base/log.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(ScreenButton)

namespace {

std::vector<ScreenButton*> buttons;

}  // namespace

ScreenButton::ScreenButton() {
    buttons.push_back(this);
}

ScreenButton::~ScreenButton() {
    std::erase(buttons, this);
}

void ScreenButton::Bind(Binder& bind) {
    std::string name;
    bind.Value("screen", name);
    bind.Value("jump", jump_);
    row_ = FindScreenRow(name);
    // An empty name is no error, as SetScreen can supply the row later.
    if (!row_ && !name.empty())
        Log::Error("{}: the screen \"{}\" has no row in the table of screens", object->Path(), name);
    bind.On("Open", this, &ScreenButton::Open);
}

void ScreenButton::SetScreen(const ScreenRow& row) {
    row_ = &row;
}

void ScreenButton::Show(bool allowed) {
    allowed_ = allowed;
    Refresh();
}

void ScreenButton::Refresh() {
    const GameScreen* screen = row_ ? Screens::Find(*row_) : nullptr;
    // A button without a registered screen stays hidden, even if Show has allowed it.
    object->SetActive(allowed_ && screen);
    if (!allowed_ || !screen) return;
    if (Object* badge = object->Child("badge")) badge->SetActive(screen->HasBadge());
    if (Object* caption = object->Child("caption")) caption->Get<Label>()->SetText(screen->Caption());
    if (Object* lock = object->Child("lock")) lock->SetActive(!screen->LockReason({}).empty());
}

void ScreenButton::RefreshAll() {
    // The index stays usable if a refresh adds a button to the list, which could invalidate an
    // iterator.
    for (size_t i = 0; i < buttons.size(); ++i) buttons[i]->Refresh();
}

void ScreenButton::Open() {
    if (row_) Screens::Open(*row_, {.jump = jump_});
}
