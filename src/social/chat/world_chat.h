#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "session/net/request_state.h"
#include "social/chat/chat_filter.h"
#include "ui/kit/game_listener.h"
#include "ui/kit/scene_singleton.h"

// The connection to the chat that all players of a server share. It fetches new messages regularly, more
// often while the chat is open and never while nobody looks at the game, and keeps the last ones.
class WorldChat : public Component, public GameListener, public SceneSingleton<WorldChat> {
public:
    static constexpr RequestOptions BackgroundRequest{.coversInput = false, .quiet = true};

    // The messages that the filter shows, with the newest at the end. Revision counts the changes of the
    // list.
    const std::vector<nChatMessage>& Messages() const { return shownMessages_; }
    int Revision() const { return revision_; }
    bool IsLoaded() const { return newestId_ >= 0; }  // True once the server has answered.
    bool AreAllHidden() const { return shownMessages_.empty() && !messages_.empty(); }

    ChatFilter filter;  // Call ApplyFilter after changing it.
    void ApplyFilter();

    bool IsConnected() const { return connected_; }  // The last request for new messages succeeded.
    void FetchSoon() { failures_ = 0; }              // Ends the long interval after failures.
    int NewestId() const { return newestId_ > 0 ? newestId_ : 0; }
    void AddNews(nChatNews news);  // Adds the new messages that an answer has brought.

    void Created() override { filter.Load(); }
    void Frame() override;
    void Paused(bool paused) override { paused_ = paused; }
    void LanguageChanged() override { ApplyFilter(); }

private:
    bool IsDue() const;
    Routine FetchNews();

    std::vector<nChatMessage> messages_, shownMessages_;
    int newestId_ = -1;  // 0 if there is no message; -1 until the server has answered.
    int revision_ = 0;
    bool connected_ = false, fetching_ = false, paused_ = false;
    int failures_ = 0;        // The failed requests since the last answer.
    double fetchedAt_ = -60;  // Seconds of real time. The first request is due at once.
};
