#pragma once

#include <string>

#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class CostButton;
class Image;
class Label;
class NowNext;

// A row as wide as the sheet, in which the player buys levels of a value: icon and name, "current › next",
// and a button at the right.
class BuyRow : public Component {
public:
    struct Head {
        SpriteRef icon;
        std::string name, level, note;
        std::string chance;  // The chance of success, to the left of the button.
        enum { Open, NotOwned, Locked } look = Open;
    };

    NowNext* values = nullptr;
    CostButton* button = nullptr;

    void Show(Head head);             // Shows the row with its button.
    void Conclude(std::string text);  // Replaces the button by a text: "Max", or what unlocks the row.
    void Succeed();
    void Fail();

    void Bind(Binder& bind) override;

private:
    void Arrange();

    Image *back_ = nullptr, *icon_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *note_ = nullptr, *chance_ = nullptr, *conclusion_ = nullptr;
    Object *body_ = nullptr, *spark_ = nullptr;
    float nameAboveNote_ = 0;
};
