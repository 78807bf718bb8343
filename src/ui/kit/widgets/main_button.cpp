/*
 * Gives the button's own face the yellow or blue sprite pair; the pressed sprite has the same name
 * with "Pressed" added.
 */
#include "ui/kit/widgets/main_button.h"

#include <string>

#include "engine/ui/widgets.h"

void ShowAsMain(Button& button, bool primary) {
    const std::string sprite = primary ? "ui/buttonYellow" : "ui/buttonBlue";
    Button::Face& face = button.OwnFace();
    face.normalSprite = Pictures::Named(sprite);
    face.pressedSprite = Pictures::Named(sprite + "Pressed");
    button.Refresh();
}
