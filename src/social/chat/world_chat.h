#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "session/net/exchange.h"
#include "social/chat/chat_filter.h"
#include "ui/kit/play_listener.h"
#include "ui/kit/scene_singleton.h"

// The connection to the chat that all players of a server share. It asks for news by itself, more often while
// the chat is open and never while nobody looks at the game, and keeps the last messages.
class WorldChat : public Component, public PlayListener, public SceneSingleton<WorldChat> {
public:
    static constexpr RequestOptions Quietly{.cover = false, .quiet = true};

    // Those that the player wants to see, the newest at the end. While he is alone on his server, the first
    // one says so. The number counts their changes.
    const std::vector<nChatMessage>& Messages() const { return shown_; }
    int Revision() const { return revision_; }
    bool Known() const { return newest_ >= 0; }  // the server has told what there is
    bool HidesAll() const { return shown_.empty() && !known_.empty(); }

    ChatFilter filter;  // call Sift after changing it
    void Sift();

    bool Connected() const { return connected_; }  // the server has answered the last time
    void AskSoon() { failures_ = 0; }              // somebody waits for it
    int Newest() const { return newest_ > 0 ? newest_ : 0; }
    void Take(nChatNews news);  // an answer to any request

    void Created() override { filter.Load(); }
    void Frame() override;
    void Paused(bool paused) override { paused_ = paused; }
    void LanguageChanged() override { Sift(); }

private:
    bool IsDue() const;
    Routine Ask();

    std::vector<nChatMessage> known_, shown_;
    int newest_ = -1;  // the number of the last known one; 0 is none
    bool alone_ = false;
    int revision_ = 0;
    bool connected_ = false, asking_ = false, paused_ = false;
    int failures_ = 0;      // since the last answer
    double askedAt_ = -60;  // real time
};
