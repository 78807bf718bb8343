#pragma once

#include <string>
#include <vector>

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "ui/kit/game_listener.h"
#include "ui/screens/screen_arguments.h"

class Canvas;
struct ScreenRow;
struct ServerError;

// The base of all screens. Its object has the name of its row in screen_table.h. It is the screen's canvas,
// or has several canvases below it. Registering, order, dimmer, sound, the back key, closing the menu and
// hiding covered screens happen here. Its file may say click="Close".
class GameScreen : public Component, public GameListener {
public:
    ~GameScreen() override;
    void Bind(Binder& bind) override;  // An override calls this one first.

    // Returns false if the screen is busy, must request data first, or is locked, which a message explains.
    // Closes the menu, the window of a defeat and screens that would cover this one, unless this one is an
    // overlay.
    bool Open(const ScreenArguments& arguments = {});
    // Closes the screen as its button does. Does nothing while the screen is busy, or if ConfirmClose returns
    // false.
    void Close();
    void ForceClose();  // Closes the screen in any case.
    // Called by the back key. Closes the topmost view inside the screen, or the screen itself.
    void Back();

    bool IsOpen() const { return open_; }
    bool IsPresent() const { return present_; }  // True if it is open and no full screen covers it.
    int TopViewCode() const;  // The code of the view that Back would close; 0 if the screen is closed.
    // Draws everything that may have changed. Does nothing while the screen is closed.
    virtual void Refresh() {}
    // Called when the request for a claim or purchase on this screen has failed, after the message to the
    // player.
    virtual void RequestRefused(const ServerError&) {}
    const ScreenRow& Row() const { return *row_; }

    // True during a request or another process that a tap or closing the screen would disturb.
    bool IsBusy() const { return busyHolds_.IsHeld(); }
    [[nodiscard]] Hold KeepBusy() { return busyHolds_.Acquire(); }

    // Returns whether the buttons that open the screen show a red dot. Called once a second and whenever a
    // view opens or closes.
    virtual bool HasBadge() const { return false; }
    // Returns the text for the child "caption" of the buttons that open the screen, such as a count or a
    // time. Called as often as HasBadge.
    virtual std::string Caption() const { return {}; }
    // Returns the reason why the player can't open the screen yet; empty if it is unlocked.
    virtual std::string LockReason(const ScreenArguments&) const { return {}; }

protected:
    // A screen that must request data first returns false and opens itself later.
    virtual bool ConfirmOpen(const ScreenArguments&) { return true; }
    // Called before the screen is shown, also if it was open already.
    virtual void Opened(const ScreenArguments&) {}
    virtual void Closed() {}
    // A screen that asks the player first returns false and calls ForceClose later.
    virtual bool ConfirmClose() { return true; }
    virtual void SetPresent(bool present);  // Shows or hides the canvases; an override may animate them.

    virtual int Code() const;  // The code of its row; screens with tabs return one for each tab.
    virtual int InnerViewCode() const { return 0; }  // The code of an open view inside the screen, or 0.
    virtual void CloseInnerView() {}

private:
    void AddDimmer();
    void SetUpCanvases();
    void CloseCoveringScreens();
    static void UpdatePresence();

    const ScreenRow* row_ = nullptr;
    std::vector<Canvas*> canvases_;  // The outermost ones.
    Holds busyHolds_;
    bool open_ = false, present_ = false;
};
