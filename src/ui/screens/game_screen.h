#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"
#include "ui/screens/opening.h"

class Canvas;
struct ScreenRow;

// The base of all screens. Its object bears the name of its row in screen_table.h and is its canvas, or holds
// its canvases. Registering, order, dimmer, sound, the back key, closing the menu and hiding the main layer
// happen here: a screen overrides only what is its own. Its file may say click="Close".
class GameScreen : public Component, public PlayListener {
public:
    ~GameScreen() override;
    void Bind(Binder& bind) override;  // an override calls this one first

    // False when it is locked, which the player is told, or busy. Screens that would cover it close, and
    // so do the menu and the window of a defeat.
    bool Open(const Opening& opening = {});
    void Close();  // as the player does: refused while it is busy, or by MayClose
    void Shut();   // whatever it is doing
    void Back();   // closes its topmost inner view, else itself

    bool IsOpen() const { return open_; }
    bool IsPresent() const { return present_; }  // open, and not below a full screen
    int TopView() const;                         // the code of what Back would close; 0 while it is closed
    virtual void Refresh() {}  // draws anew what may have changed; nothing while it is closed
    const ScreenRow& Row() const { return *row_; }

    // Something is under way that a close or another tap would disturb: a request, a held button.
    bool Busy() const { return works_ > 0; }
    class Work {  // keeps the screen busy while it lives
    public:
        explicit Work(GameScreen& screen) : screen_(&screen) { ++screen.works_; }
        ~Work() {
            if (screen_) --screen_->works_;
        }
        Work(const Work&) = delete;
        Work& operator=(const Work&) = delete;

    private:
        Ref<GameScreen> screen_;
    };

    // Its red dot. Buttons ask once a second and whenever a view opens or closes.
    virtual bool Badge() const { return false; }
    // A count or a time for a button of it that has a "caption"; asked as often.
    virtual std::string Caption() const { return {}; }
    // Why the player can't open it that way yet; empty when nothing stands in the way.
    virtual std::string LockedText(const Opening&) const { return {}; }

protected:
    virtual bool MayOpen(const Opening&) { return true; }  // one that fetches first says no, and opens later
    virtual void Opened(const Opening&) {}  // before it is present; also when it was open already
    virtual void Closed() {}
    virtual bool MayClose() { return true; }  // one that asks first says no, and shuts on the answer
    virtual void Present(bool present);       // switches its canvases; an override may move them first

    virtual int Code() const;                    // its row's; a screen with tabs has one for each
    virtual int InnerView() const { return 0; }  // the code of what is open inside it
    virtual void CloseInnerView() {}

private:
    void AddDimmer();
    void TakeCanvases();
    void MakeRoom();
    static void PresentAll();

    const ScreenRow* row_ = nullptr;
    std::vector<Canvas*> canvases_;  // the outermost ones
    int works_ = 0;
    bool open_ = false, present_ = false;
};
