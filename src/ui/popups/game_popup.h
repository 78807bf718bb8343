#pragma once

#include <functional>
#include <string>

#include "engine/scene/object.h"

class Button;
class Label;

using Action = std::function<void()>;

// What a popup says and what its buttons do. Texts that are left empty are the popup's own.
struct PopupText {
    std::string message;
    Action yes, no;
    std::string title, yesText, noText;
};

// The base of all popups. One is open while its object is active; the layer that it lies on follows by
// itself. Its buttons make their sound, close it, and then do what they are for, so that an action may open
// the same popup again.
class GamePopup : public Component {
public:
    bool IsOpen() const { return object->ActiveSelf(); }
    void Close();  // answers nothing
    virtual void BtnYesPressed() { Answer(text_.yes); }
    virtual void BtnNoPressed() { Answer(text_.no); }
    void BtnClose();      // the cross
    virtual void Back();  // the back key: no, or the cross where there is no question

    void Shown() override;
    void Hidden() override;

protected:
    // The localisation keys of the texts that it has by itself.
    struct Defaults {
        const char *title, *yes, *no;
    };

    // Each binds what its template has; an empty name is a part that it doesn't have.
    void BindQuestion(Binder& bind, std::string_view message, bool hasNo = true);
    void BindClose(Binder& bind);

    void Open(PopupText text, const Defaults& defaults);
    void Open();  // with what it shows already
    void EnableYes(bool enabled);
    void CloseAfter(float seconds);           // of game time; 0: not by itself
    void Answer(Action action);               // what a button does that closes it
    static void Press(const Action& action);  // what a button does that doesn't

    static void Say(Label* label, std::string text, const char* otherwise);

    Label *txtTitle = nullptr, *txtMsg = nullptr, *txtBtnYes = nullptr, *txtBtnNo = nullptr;
    PopupText text_;

private:
    int closing_ = 0;  // the delayed call
};
