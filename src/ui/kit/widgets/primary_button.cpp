/*
 * Writes the yellow or blue sprite pair into the button's main face, then refreshes the button so
 * that it shows.
 */
#include "ui/kit/widgets/primary_button.h"

#include <string>

#include "engine/ui/widgets.h"

void SetPrimary(Button& button, bool primary) {
    const std::string sprite = primary ? "ui/buttonYellow" : "ui/buttonBlue";
    Button::Face& face = button.MainFace();
    face.normalSprite = Pictures::FindSprite(sprite);
    face.pressedSprite = Pictures::FindSprite(sprite + "Pressed");
    button.Refresh();
}
