#include "ui/kit/widgets/main_button.h"

#include <string>

#include "engine/ui/widgets.h"

namespace {

void Paint(Button& button, const std::string& sprite) {
    Button::Face& face = button.OwnFace();
    face.normalSprite = Pictures::Named(sprite);
    face.pressedSprite = Pictures::Named(sprite + "Pressed");
    button.Refresh();
}

}  // namespace

void ShowMainButton(Button& main, Button& other) {
    Paint(main, "ui/buttonYellow");
    Paint(other, "ui/buttonBlue");
}
