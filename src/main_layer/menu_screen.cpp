/*
 * Gives the menu a sound and a short pop of its frame when it opens, and lets it carry a badge on
 * behalf of three other screens.
 */
#include "main_layer/menu_screen.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(MenuScreen)

void MenuScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("rightTop/menu", frame_);
    bind.On("NextMusic", [](const HandlerValue&) { Sounds::NextMusic(); });
}

bool MenuScreen::HasBadge() const {
    constexpr ScreenId screens[] = {"Attendance", "Book", "Profile"};
    return std::ranges::any_of(screens, [](ScreenId id) {
        const GameScreen* screen = Screens::Find(id);
        // A screen that isn't found counts as having no badge.
        return screen && screen->HasBadge();
    });
}

void MenuScreen::Opened(const ScreenArguments&) {
    Sounds::PlayInterface(SoundName::ButtonPress);
    // Ends a pop that is still running, so that two tweens don't scale the frame at once.
    Tween::KillAll(frame_);
    Tween::Scale(frame_, {1, 1}, 0.18f).StartFrom(0.86f).SetEase(Ease::OutBack).UseRealTime();
}
