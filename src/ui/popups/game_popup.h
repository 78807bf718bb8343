#pragma once

#include <functional>
#include <string>

#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class Label;

using Action = std::function<void()>;

// What a popup says and what its buttons do. Texts that are left empty are the popup's own.
struct PopupText {
    std::string message;
    Action yes, no;
    std::string title, yesText, noText;
    bool destroys = false;  // yes takes something away that doesn't come back: its button is red
};

// The base of all popups. Each kind is opened by a static operation of its own, which does nothing in a scene
// whose PopupLayer lacks it. One is open while its object is active. Its buttons make their sound, close it,
// and then do what they are for, so that an action may open the same popup again.
//
// Its file may give it "title", "message", "yes" and "no", which say click="Yes", "No" or "Cross".
class GamePopup : public Component {
public:
    void Bind(Binder& bind) override;  // an override calls this one first
    void Shown() override;
    void Hidden() override;

    bool IsOpen() const { return object->ActiveSelf(); }
    void Close();                               // answers nothing
    virtual void Back();                        // the back key: no, or the cross where there is no question
    virtual int Code() const { return code_; }  // set.code; the back key passes one without by
    virtual void LayerHidden() {}

protected:
    // The keys of the texts that it has by itself.
    struct Defaults {
        const char *title = nullptr, *yes = nullptr, *no = nullptr;
    };
    static constexpr Defaults UseDefaults{"all_use", "all_use", "all_cancel"};

    void Show(PopupText text, const Defaults& defaults);
    void Show();  // with what it says already
    void SetHeight(float height);
    void EnableYes(bool enabled);
    void PaintYes(SpriteRef plain, SpriteRef pressed);  // none: as its file has it
    void CloseAfter(float seconds);                     // of game time; 0: not by itself

    virtual void Yes() { Answer(text_.yes); }
    virtual void No() { Answer(text_.no); }
    void Answer(Action action);        // what a button does that closes it
    static void Press(Action action);  // what a button does that doesn't

    Label *title_ = nullptr, *message_ = nullptr, *yes_ = nullptr, *no_ = nullptr;
    PopupText text_;

private:
    SpriteRef ownYes_, ownPressedYes_;  // as the file has it
    int code_ = 0;
    int closing_ = 0;  // the delayed call
};
