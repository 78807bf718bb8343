#pragma once

#include <string>

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class CostButton;
class Image;
class Label;
class ValuePreview;

// A row as wide as the sheet, in which the player buys levels of a value: icon and name, "current › next",
// and a button at the right.
class BuyRow : public Component {
public:
    struct Content {
        SpriteRef icon;
        std::string name, level, note;
        std::string chance;  // The chance of success, to the left of the button.
        enum { Available, NotOwned, Locked } state = Available;
    };

    ValuePreview* values = nullptr;
    CostButton* button = nullptr;

    void Show(Content content);         // Shows the row with its button.
    void ShowStatus(std::string text);  // Replaces the button by a text, such as "Max".
    void PlaySuccess();
    void PlayFailure();

    void Bind(Binder& bind) override;

private:
    void PositionTexts();

    Image *background_ = nullptr, *icon_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *note_ = nullptr, *chance_ = nullptr, *status_ = nullptr;
    Object *body_ = nullptr, *spark_ = nullptr;
    float nameYAboveNote_ = 0;  // The name's y while a level or a note is below it.
};
