/*
 * Ties a button to a screen that it finds by name. Refresh looks the screen up anew each time and
 * asks it for badge and lock, Show changes the layout's wish and refreshes, and Open runs the
 * screen's own callback.
 */
#include "ui/main/screen_button.h"

#include "app/screens.h"
#include "assets/sounds.h"
#include "engine/scene/object.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ScreenButton)

void ScreenButton::Bind(Binder& bind) {
    bind.Value("screen", screen_);
    bind.On("Open", this, &ScreenButton::Open);
}

void ScreenButton::Refresh() {
    const ScreenEntry* screen = Screens::Find(screen_);
    // A screen without a badge callback counts as having none. The result is kept for Badge() even
    // if the button has no badge child.
    badge_ = screen && screen->badge && screen->badge();
    if (Object* badge = object->Child("badge")) badge->SetActive(badge_);
    if (Object* lock = object->Child("lock")) lock->SetActive(screen && screen->locked && screen->locked());
    object->SetActive(wanted_ && screen);
}

void ScreenButton::Show(bool wanted) {
    wanted_ = wanted;
    Refresh();
}

void ScreenButton::Open() {
    Sounds::PlayInterface(SoundName::BtnPress);
    const ScreenEntry* screen = Screens::Find(screen_);
    if (screen && screen->open) screen->open();
}
