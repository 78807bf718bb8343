#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/graphics.h"
#include "engine/ui/touches.h"

// A button: calls onClick when it is tapped, and changes its looks while it is pressed or disabled.
class Button : public Component, public Touchable {
public:
    enum class State { Normal, Pressed, Disabled };
    enum class Look { None, Tint, Sprites };

    // How one graphic shows the button's state. A state without a sprite shows the normal one.
    struct Face {
        Graphic* graphic = nullptr;
        Look look = Look::Tint;
        Color normal, pressed{0.8f, 0.8f, 0.84f, 1}, disabled{0.62f, 0.62f, 0.68f, 1};
        SpriteRef normalSprite, pressedSprite, disabledSprite;
    };

    // Seconds before a held button repeats, between its first repeats and between its last ones.
    struct RepeatTiming {
        float delay = 0.4f, maxInterval = 0.15f, minInterval = 0.03f;
    };

    std::function<void()> onClick, onDisabledClick;
    // Not used by the game today: tests follow presses with them. Each onDown is followed by one onUp.
    std::function<void()> onDown, onUp;
    // Called once for a tap, and repeatedly, ever faster, while the button is held. onUp follows the last
    // call, also if the finger leaves the button or the button is covered, hidden or disabled. In a list the
    // first call comes a moment later, in case the finger starts to scroll.
    std::function<void()> onRepeat;
    RepeatTiming repeatTiming;
    std::vector<Face> faces;  // The first one is for the graphic of the button's own object.
    float pressedScale = 0.95f;
    // Returns what a tap would affect, such as the name of the player to accept. A button that doesn't show
    // this itself needs it, so that DoubleTapFilter notices a change.
    std::function<std::string()> describeAction;
    // Accepts quick taps even if the button has changed in between, as nothing can be lost, for example when
    // the player turns a comic's pages. See DoubleTapFilter.
    bool allowsQuickTaps = false;

    Face& MainFace();  // Returns the first face, and adds it if there is none.
    void SetInteractable(bool interactable);
    bool IsInteractable() const { return interactable_; }
    State GetState() const;
    void Refresh();              // Call this after a change of the faces.
    Rect UnpressedRect() const;  // The local rectangle without the shrinking of a press.

    void TouchDown(Vec2 screen) override;
    void TouchHeld(float seconds) override;
    void TouchBeforeClick() override;
    void TouchUp(Vec2 screen) override;
    void TouchClick() override;
    bool EndsWhenFingerLeaves() const override { return onRepeat != nullptr; }
    void Created() override;
    void Hidden() override;

private:
    void SetPressed(bool pressed);
    void Repeat();
    int repeatCount_ = 0;  // Since the finger came down.
    float secondsUntilRepeat_ = 0;
    bool interactable_ = true, pressed_ = false, shrunk_ = false;
    bool wasInteractableOnDown_ = false;
};

// A switch that a tap turns on or off. It shows its child "on" or its child "off".
class Toggle : public Component, public Touchable {
public:
    std::function<void(bool)> onChange;

    bool IsOn() const { return on_; }
    void Set(bool on, bool notify = true);
    void TouchClick() override;
    void Created() override { Refresh(); }

private:
    void Refresh();
    bool on_ = false;
};

// Turns off the other toggles below it when one is turned on. A tap can't turn off the one that is on.
class ToggleGroup : public Component {};

// A value that the player drags between two ends, or a progress bar. Its children "fill" and "handle" follow
// the value; they may lie at any depth below it.
class Slider : public Component, public Touchable {
public:
    std::function<void(float)> onChange;
    std::function<void()> onDown, onUp;
    float minValue = 0, maxValue = 1;
    bool wholeNumbersOnly = false;
    bool handleOnly = false;  // A drag must begin on the handle.
    bool interactable = true;

    float Value() const { return value_; }
    void Set(float value, bool notify = true);
    void Refresh();  // Call this after a change of minValue or maxValue.

    bool AcceptsTouch() const override { return interactable; }
    bool WantsDrag(Vec2) const override { return held_; }
    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;
    void Created() override;
    void Hidden() override { Touches::Release(this); }

private:
    void SetFromTouch(Vec2 screen);
    Object* FindPart(std::string_view name, Ref<Object>& cached) const;
    float value_ = 0;
    bool held_ = false;
    float gripOffset_ = 0;  // From the handle's middle to the finger, in points.
    mutable Ref<Object> fill_, handle_;
};

// A text that the player types. The child "label" shows it, the child "Placeholder" is shown while it is
// empty, the child "caret" marks where the next character goes, and the child "mark" shows that the text is
// selected. Text that an input method is composing is shown at the caret, too. If the label doesn't wrap, a
// text that is longer than the label scrolls with the caret.
class TextField : public Component, public Touchable {
public:
    std::function<void(const std::string&)> onChange, onSubmit;
    int maxLength = 0;  // In UTF-16 units; 0: no limit.
    bool interactable = true;

    const std::string& Text() const { return text_; }
    void SetText(std::string text, bool notify = true);
    // The focus stays when the field is hidden and shown again within a frame, as happens when its list is
    // filled anew.
    void SetFocused(bool focused);
    bool IsFocused() const;
    void TouchUp(Vec2 screen) override { tapPosition_ = screen; }
    void TouchClick() override;
    void Created() override { Refresh(); }

    static bool IsAnyFocused();  // The device shows its keyboard while this is true.
    static Rect TypingArea();    // From the caret to the end of the focused field, on the screen.
    static void HandleTyping();  // Passes the text typed in this frame to the focused field.
    // Called at each touch, with the touched widget or null.
    static void UnfocusExcept(const Component* except);

private:
    void HandleStroke(const Input::Keystroke& stroke);
    void Insert(std::string text);
    void ReplaceText(std::string text, size_t caret, bool notify);
    size_t NextCaret(int step) const;  // Returns the caret's next position in this direction.
    void Refresh();
    void PlaceCaret();
    Label* ShownLabel() const;

    std::string text_, composed_;
    size_t caret_ = 0;  // Index of a byte in the text.
    Vec2 tapPosition_;
};
