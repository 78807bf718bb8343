#pragma once

#include <functional>
#include <iosfwd>
#include <string>

#include "tools/drive/script.h"

// The eyes and the thumb of a virtual player: they read what the screen shows, and touch it at a person's
// pace. Paths are written as in a script.
class Hands {
public:
    explicit Hands(std::ostream& out) : script_(out) {}

    std::function<void()> onWait;  // Called after each wait, and so after every touch.

    static bool Sees(const std::string& path);
    static bool SeesBadge(const std::string& button) { return Sees(button + "/badge"); }
    // Returns whether it can be seen, and is neither gray nor locked.
    static bool IsEnabled(const std::string& button);
    static std::string TextAt(const std::string& path);
    static double NumberAt(const std::string& path);  // The first number in its text, such as 12.3A, or 0.
    static std::string SpriteName(const std::string& path);

    // Each returns false and does nothing unless the button is enabled and a finger reaches it.
    bool Tap(const std::string& button);
    bool Hold(const std::string& button, float seconds);
    bool Write(const std::string& field, const std::string& text);
    // Says yes to the popups that follow. If one can't be confirmed, closes it and returns false.
    bool TapAndConfirm(const std::string& button);
    bool Claim(const std::string& button);  // Does the same, and closes the popup with the goods.

    // Buys what the shop's cards offer for an advertisement, and with `pays` also what costs goods.
    bool BuyAll(const std::string& cards, bool pays = true);

    // Scrolls through a list from its top and calls `visit` with the path of each cell, until that returns
    // false.
    void BrowseList(const std::string& list, const std::function<bool(const std::string& cell)>& visit);
    bool ScrollTo(const std::string& list, const std::string& cell);

    void Wait(float seconds);
    bool WaitUntil(const std::function<bool()>& condition, float seconds);
    void Back();
    bool ReturnToGame();  // Returns false when a view can't be closed.

private:
    bool Touch(const std::string& command, const std::string& button, const std::string& arguments);

    Script script_;
};
