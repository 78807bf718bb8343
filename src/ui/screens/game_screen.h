#pragma once

#include <string>
#include <vector>

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"
#include "ui/screens/opening.h"

class Canvas;
struct ScreenRow;
struct ServerError;

// The base of all screens. Its object bears the name of its row in screen_table.h and is its canvas, or holds
// its canvases. Registering, order, dimmer, sound, the back key, closing the menu and hiding the main layer
// happen here: a screen overrides only what is its own. Its file may say click="Close".
class GameScreen : public Component, public PlayListener {
public:
    ~GameScreen() override;
    void Bind(Binder& bind) override;  // an override calls this one first

    // Returns false if the screen is busy, or locked, which a message explains. Closes screens that would
    // cover it, the menu and the window of a defeat.
    bool Open(const Opening& opening = {});
    void Close();  // as the player does: nothing happens while it is busy, or if ConfirmClose refuses
    void Shut();   // closes it in any case
    void Back();   // the back key: closes the topmost view inside it, else the screen

    bool IsOpen() const { return open_; }
    bool IsPresent() const { return present_; }  // it is open, and no full screen covers it
    int TopView() const;       // the code of what Back would close; 0 if the screen is closed
    virtual void Refresh() {}  // redraws what may have changed; does nothing while it is closed
    virtual void Refused(const ServerError&) {}  // a claim or purchase on it, as the player has been told
    const ScreenRow& Row() const { return *row_; }

    // True while something is running that a close or another tap would disturb, such as a request.
    bool Busy() const { return works_.Any(); }
    [[nodiscard]] Hold KeepBusy() { return works_.Take(); }

    // Whether its buttons show a red dot. They ask once a second, and whenever a view opens or closes.
    virtual bool Badge() const { return false; }
    // The text of the child "caption" of its buttons, such as a count or a time. They ask as often.
    virtual std::string Caption() const { return {}; }
    // The reason why the player can't open it yet; empty if he can.
    virtual std::string LockedText(const Opening&) const { return {}; }

protected:
    // A screen that must fetch something first returns false and opens itself later.
    virtual bool ConfirmOpen(const Opening&) { return true; }
    virtual void Opened(const Opening&) {}  // called before it is shown, and also if it was open already
    virtual void Closed() {}
    virtual bool ConfirmClose() {
        return true;
    }  // a screen that asks first returns false and calls Shut later
    virtual void Present(bool present);  // shows or hides its canvases; an override may animate them first

    virtual int Code() const;  // the code of its row; screens with tabs return one for each tab
    virtual int InnerView() const { return 0; }  // the code of an open view inside it; 0 if there is none
    virtual void CloseInnerView() {}

private:
    void AddDimmer();
    void TakeCanvases();
    void MakeRoom();
    static void PresentAll();

    const ScreenRow* row_ = nullptr;
    std::vector<Canvas*> canvases_;  // the outermost ones
    Holds works_;
    bool open_ = false, present_ = false;
};
