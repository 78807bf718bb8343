#pragma once

#include "ui/kit/input_cover.h"
#include "ui/popups/game_popup.h"

struct MessageRules {
    bool closes = true;  // by its button
    float seconds = 0;   // of game time until it closes by itself, and then answers nothing
    int group = -1;
};

// A message with one button. A scene has a few of them; a message that finds none free is dropped.
class MessagePopup : public GamePopup {
public:
    static void Open(PopupText text, MessageRules rules = {});
    static void Say(const char* key);  // the text of that key, and no more
    static void Withdraw(int group);   // as if their buttons were pressed
    static bool AnyOpen();

    void Back() override { Yes(); }
    void Shown() override;
    void Hidden() override;

protected:
    static constexpr Defaults MessageDefaults{"all_confirm", "all_ok"};
    void Yes() override;

private:
    MessageRules rules_;
    Hold coverAside_;  // its own dimmer covers as well
};

// The message that the network is gone. It lies over all others, and the back key doesn't close it.
class NetworkPopup : public MessagePopup {
public:
    static bool Open(PopupText text);  // false: nobody can see it
};
