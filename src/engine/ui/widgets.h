#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/graphics.h"

// Something that is pressed. Its look follows its state at once: by tint, by another sprite, or not at all.
class Button : public Component, public Touchable {
public:
    enum class State { Normal, Pressed, Selected, Disabled };
    enum class Look { None, Tint, Sprites };

    std::function<void()> onClick, onDown, onUp;
    Look look = Look::Tint;
    SpriteRef normalSprite, pressedSprite, disabledSprite;
    std::vector<Graphic*> followers;  // further graphics that take the same state
    float pressedScale = 0.96f;

    void SetInteractable(bool interactable);
    bool Interactable() const { return interactable_; }
    State GetState() const;

    void TouchDown(Vec2 screen) override;
    void TouchUp(Vec2 screen) override;
    void TouchClick() override;
    void Shown() override;
    void Hidden() override;

private:
    void Refresh();
    bool interactable_ = true, pressed_ = false;
};

class ToggleGroup;

// On or off. Child "on" is shown while it is on, child "off" while it is off.
class Toggle : public Component, public Touchable {
public:
    std::function<void(bool)> onChange;
    ToggleGroup* group = nullptr;  // of its toggles one is on

    bool On() const { return on_; }
    void Set(bool on, bool tell = true);
    void SetInteractable(bool interactable);
    bool Interactable() const { return interactable_; }
    void TouchClick() override;
    void Created() override;

private:
    void Refresh();
    bool on_ = false, interactable_ = true;
};

class ToggleGroup : public Component {
public:
    bool allOffAllowed = false;
    std::vector<Toggle*> toggles;
    void Changed(Toggle* toggle);
};

// A value between two ends, moved by its handle or set; also every progress bar. Child "fill" follows the
// value, child "handle" too.
class Slider : public Component, public Touchable {
public:
    std::function<void(float)> onChange;
    std::function<void()> onDown, onUp;
    float lowest = 0, highest = 1;
    bool interactable = true;

    float Value() const { return value_; }
    void Set(float value, bool tell = true);
    bool TakesTouch() const override { return interactable; }
    bool WantsDrag() const override { return interactable; }
    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;
    void Created() override;

private:
    void Follow(Vec2 screen);
    void Refresh();
    float value_ = 0;
};

// One line that the player types. Child "txt" shows it, child "placeholder" while it is empty.
class TextField : public Component, public Touchable {
public:
    std::function<void(const std::string&)> onChange, onSubmit;
    int limit = 0;  // in UTF-16 units; 0 is none
    bool interactable = true;

    const std::string& Text() const { return text_; }
    void SetText(std::string text, bool tell = true);
    void Focus(bool focused);
    bool Focused() const { return focused_; }
    void TouchClick() override;
    void Frame() override;
    void Hidden() override;

private:
    void Refresh();
    std::string text_;
    bool focused_ = false;
};
