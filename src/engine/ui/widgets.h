#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/graphics.h"

// A button: calls onClick when it is tapped, and changes its looks while it is pressed or disabled.
class Button : public Component, public Touchable {
public:
    enum class State { Normal, Pressed, Disabled };
    enum class Look { None, Tint, Sprites };

    // How one graphic follows the state. A sprite that isn't set leaves the picture as it is.
    struct Face {
        Graphic* graphic = nullptr;
        Look look = Look::Tint;
        Color normal, pressed{0.8f, 0.8f, 0.84f, 1}, disabled{0.62f, 0.62f, 0.68f, 1};
        SpriteRef normalSprite, pressedSprite, disabledSprite;
    };

    // Seconds until a held button repeats, between its first repeats, and between its last ones.
    struct Pace {
        float wait = 0.4f, slowest = 0.15f, fastest = 0.03f;
    };

    std::function<void()> onClick, onDown, onUp;
    std::function<void()> onRefused;  // a tap while it isn't interactable
    // Called once for a tap, and again and again, ever faster, while the button is held. onUp follows the
    // last call, also when the finger leaves the button or it is covered, hidden or disabled. In a list the
    // first call waits a moment, in case the finger wants to scroll.
    std::function<void()> onRepeat;
    Pace pace;
    std::function<void(Vec2)> onDrag;  // if it isn't set, a drag scrolls the list around the button
    std::vector<Face> faces;           // the first is that of its own object's graphic
    float pressedScale = 0.95f;
    // Says what a tap is about, where the button doesn't show it, such as the player whom it accepts.
    std::function<std::string()> subject;
    // Taps may follow quickly, whatever it shows by then: it loses nothing, as a comic's pages. See LastTaps.
    bool quick = false;

    Face& OwnFace();  // made at the first call
    void SetInteractable(bool interactable);
    bool Interactable() const { return interactable_; }
    State GetState() const;
    void Refresh();            // after a change of its faces
    Rect RestingRect() const;  // its local rectangle, as large as it is while no finger presses it

    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchHeld(float seconds) override;
    void TouchTapped() override;
    void TouchUp(Vec2 screen) override;
    void TouchClick() override;
    bool NeedsContact() const override { return onRepeat != nullptr; }
    bool WantsDrag(Vec2) const override { return onDrag != nullptr; }
    void Created() override;
    void Hidden() override;

private:
    void Press(bool pressed);
    void Repeat();
    int repeats_ = 0;  // of this press
    float untilRepeat_ = 0;
    bool interactable_ = true, pressed_ = false, shrunk_ = false;
    bool told_ = false;  // onDown was called, so onUp will be
};

class ToggleGroup;

// A switch that a tap turns on or off. It shows its child "on" or its child "off".
class Toggle : public Component, public Touchable {
public:
    std::function<void(bool)> onChange;

    bool On() const { return on_; }
    void Set(bool on, bool tell = true);
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    bool Interactable() const { return interactable_; }
    void TouchClick() override;
    void Created() override { Refresh(); }

private:
    friend class ToggleGroup;
    void Refresh();
    bool on_ = false, interactable_ = true;
};

// Keeps exactly one of the toggles below it on.
class ToggleGroup : public Component {
public:
    bool allOffAllowed = false;  // lets all of them be off
};

// A value between two ends that the player drags, or a progress bar. Its children "fill" and "handle" follow
// the value; they may lie at any depth below it.
class Slider : public Component, public Touchable {
public:
    std::function<void(float)> onChange;
    std::function<void()> onDown, onUp;
    float lowest = 0, highest = 1;
    bool whole = false;       // whole numbers only
    bool handleOnly = false;  // the finger must begin on the handle
    bool interactable = true;

    float Value() const { return value_; }
    void Set(float value, bool tell = true);
    void Refresh();  // after a change of its ends

    bool TakesTouch() const override { return interactable; }
    bool WantsDrag(Vec2) const override { return held_; }
    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;
    void Created() override;
    void Hidden() override { Touches::Release(this); }

private:
    void Follow(Vec2 screen);
    Object* Part(std::string_view name, Ref<Object>& kept) const;
    float value_ = 0;
    bool held_ = false;
    float grip_ = 0;  // from the handle's middle to the finger
    mutable Ref<Object> fill_, handle_;
};

// A line of text that the player types. The child "label" shows it, the child "Placeholder" is shown while it
// is empty, and the child "caret" stands where the next character goes. What an input method is composing is
// shown there, too. A line that is longer than the label scrolls with the caret.
class TextField : public Component, public Touchable {
public:
    std::function<void(const std::string&)> onChange, onSubmit;
    // How much of its canvas a phone's keyboard covers from below, in the canvas's points, while the field
    // has the focus; 0 afterwards. A screen that listens makes room itself; else the whole view rises.
    std::function<void(float)> onKeyboard;
    int limit = 0;  // in UTF-16 units; 0 is none
    bool interactable = true;

    const std::string& Text() const { return text_; }
    void SetText(std::string text, bool tell = true);
    // The focus stays when the field is hidden and shown again within a frame, as lists do when they are
    // redrawn.
    void Focus(bool focused);
    bool Focused() const;
    void TouchUp(Vec2 screen) override { tapped_ = screen; }
    void TouchClick() override;
    void Created() override { Refresh(); }

    static bool Typing();                           // some field has the focus: the device shows its keyboard
    static Rect TypingPlace();                      // from its caret to its end, on the screen
    static void TypeFocused();                      // gives it what was typed in this frame
    static void LeaveAll(const Component* except);  // a touch elsewhere ends the typing

private:
    void Take(const Input::Stroke& stroke);
    void Insert(std::string text);
    void Change(std::string text, size_t caret, bool tell);
    size_t Beside(int step) const;  // the caret's next place in that direction
    void Refresh();
    void PlaceCaret();
    Label* ShownLabel() const;

    std::string text_, composed_;
    size_t caret_ = 0;  // in bytes
    Vec2 tapped_;
};
