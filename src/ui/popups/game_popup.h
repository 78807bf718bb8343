#pragma once

#include <functional>
#include <string>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class Label;

using Action = std::function<void()>;

// The texts of a popup and the actions of its buttons. Most kinds of popups have default texts for an empty
// title and for buttons without a text.
struct PopupText {
    std::string message;
    Action yes, no;
    std::string title, yesText, noText;
    bool isDestructive = false;  // Something is lost for ever by "yes", so its button is red.
};

// The base of all popups. Nearly every kind has a static function Open, which does nothing if the scene's
// PopupLayer has no such popup. A popup is open while its object is active. A button plays its sound and
// closes the popup before it runs its action, so that the action can open the same popup again.
//
// Its file may have the children "title", "message", "yes" and "no", and buttons with click="Yes", "No" or
// "Cross".
class GamePopup : public Component {
public:
    void Bind(Binder& bind) override;  // An override calls this one first.
    void Shown() override;
    void Hidden() override;

    bool IsOpen() const { return object->IsActiveSelf(); }
    void Close();         // Runs no action.
    virtual void Back();  // Called by the back key. Answers "no", or closes a popup without such a button.
    // Returns the popup's attribute `set.code`. The back key ignores popups with code 0.
    virtual int Code() const { return code_; }
    // Called when PopupLayer::SetVisible hides this popup while it is open, unless its code is 0.
    virtual void OnPopupsHidden() {}

protected:
    // The keys of the default texts.
    struct DefaultKeys {
        const char *title = nullptr, *yes = nullptr, *no = nullptr;
    };
    static constexpr DefaultKeys ItemDefaults{"all_use", "all_use", "all_cancel"};

    void Show(PopupText text, const DefaultKeys& defaults);
    void Show();  // Keeps the current texts.
    void SetHeight(float height);
    void EnableYes(bool enabled);
    void SetYesSprites(SpriteRef normal, SpriteRef pressed);  // Null: the sprite of the popup's file.
    void CloseAfter(float seconds);                           // Game time; 0: stays open.

    virtual void Yes() { CloseAndRun(text_.yes); }
    void No() { CloseAndRun(text_.no); }
    void CloseAndRun(Action action);          // Called by buttons that close the popup.
    static void RunWithSound(Action action);  // Called by buttons that leave it open.

    Label *title_ = nullptr, *message_ = nullptr, *yes_ = nullptr, *no_ = nullptr;
    PopupText text_;

private:
    SpriteRef defaultYesSprite_, defaultPressedYesSprite_;  // The sprites in the popup's file.
    int code_ = 0;
    int closeDelay_ = 0;  // The id for CancelDelay.
};
