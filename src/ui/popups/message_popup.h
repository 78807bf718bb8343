#pragma once

#include "ui/kit/input_cover.h"
#include "ui/popups/game_popup.h"

struct MessageOptions {
    bool closesOnYes = true;      // False: the button runs its action without closing the popup.
    float closeAfterSeconds = 0;  // Game time; 0: stays open. No action runs when it closes by itself.
    int group = -1;               // ConfirmGroup closes all messages of a group; -1: none.
};

// A message with one button. A scene has a few of these popups; if all are open, a new message is dropped.
class MessagePopup : public GamePopup {
public:
    static void Open(PopupText text, MessageOptions options = {});
    static void OpenByKey(const char* key);  // Shows the text of this key, with the default title.
    static void ConfirmGroup(int group);     // Closes the group's popups as if their buttons were pressed.
    static bool IsAnyOpen();

    void Back() override { Yes(); }
    void Shown() override;
    void Hidden() override;

protected:
    static constexpr DefaultKeys MessageDefaults{"all_notice", "all_ok"};
    void Yes() override;

private:
    MessageOptions options_;
    // Held while the popup is open. Its dimmer blocks touches instead of the cover.
    Hold coverHidden_;
};

// The message that the connection is lost. It lies above all others. It has no code, so the back key doesn't
// reach it.
class NetworkPopup : public MessagePopup {
public:
    static bool Open(PopupText text);  // Returns false if the scene has no such popup.
};
