#pragma once

#include <functional>
#include <iosfwd>
#include <string>

#include "tools/drive/script.h"

// The eyes and the thumb of somebody who plays: they read what the screen shows, and touch it at a person's
// pace. Paths are those of a script.
class Hands {
public:
    explicit Hands(std::ostream& out) : script_(out) {}

    std::function<void()> onGlance;  // after each wait, which every touch ends with

    static bool Sees(const std::string& path);
    static bool SeesDot(const std::string& button) { return Sees(button + "/badge"); }
    static bool Offered(const std::string& button);  // it has its color, and no padlock
    static std::string Reads(const std::string& path);
    static double Number(const std::string& path);  // the first one in its text, such as 12.3A; 0 without
    static std::string Picture(const std::string& path);  // its sprite's name
    // What the game advises, of several buttons.
    static bool IsYellow(const std::string& button) { return Picture(button) == "buttonYellow"; }

    // Each is false, and does nothing, unless the button is offered and a finger reaches it.
    bool Tap(const std::string& button);
    bool Hold(const std::string& button, float seconds);
    bool Write(const std::string& field, const std::string& text);
    bool TapAndAgree(const std::string& button);  // says yes to the popups that follow
    bool Claim(const std::string& button);        // … and closes the one that shows the goods

    // Buys what the shop's cards offer for an advertisement, and with `pays` also for what he has.
    bool BuyAll(const std::string& cards, bool pays = true);

    // Goes through a list from its top, dragging where it must, for as long as `look` answers true. That
    // gets the path of a cell within reach.
    void Browse(const std::string& list, const std::function<bool(const std::string& cell)>& look);
    bool Reach(const std::string& list, const std::string& cell);

    void Wait(float seconds);
    bool WaitUntil(const std::function<bool()>& condition, float seconds);
    void Back();
    bool BackToGame();  // false when some view won't close

private:
    bool Touch(const std::string& command, const std::string& button, const std::string& more);

    Script script_;
};
