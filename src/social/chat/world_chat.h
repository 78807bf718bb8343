#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "session/net/exchange.h"
#include "social/chat/chat_filter.h"
#include "ui/kit/play_listener.h"
#include "ui/kit/scene_singleton.h"

// The connection to the chat that all players of a server share. It fetches new messages regularly, more
// often while the chat is open and never while nobody looks at the game, and keeps the last ones.
class WorldChat : public Component, public PlayListener, public SceneSingleton<WorldChat> {
public:
    static constexpr RequestOptions Quietly{.cover = false, .quiet = true};

    // The messages that the filter shows, with the newest at the end. If nobody else plays on the server, the
    // first one says so. Revision counts the changes of the list.
    const std::vector<nChatMessage>& Messages() const { return shown_; }
    int Revision() const { return revision_; }
    bool Known() const { return newest_ >= 0; }  // The server has sent the first messages.
    bool HidesAll() const { return shown_.empty() && !known_.empty(); }

    ChatFilter filter;  // Call ApplyFilter after changing it.
    void Sift();

    bool Connected() const { return connected_; }  // The server has answered the last request.
    void AskSoon() { failures_ = 0; }              // Ends the long interval after failures.
    int Newest() const { return newest_ > 0 ? newest_ : 0; }
    void Take(nChatNews news);  // Adds new messages from any answer.

    void Created() override { filter.Load(); }
    void Frame() override;
    void Paused(bool paused) override { paused_ = paused; }
    void LanguageChanged() override { Sift(); }

private:
    bool IsDue() const;
    Routine Ask();

    std::vector<nChatMessage> known_, shown_;
    int newest_ = -1;  // 0 if there is no message; -1 until the server has answered.
    bool alone_ = false;
    int revision_ = 0;
    bool connected_ = false, asking_ = false, paused_ = false;
    int failures_ = 0;      // The failed requests since the last answer.
    double askedAt_ = -60;  // Real time.
};
