/*
 * Polls the server for messages newer than the last known id, and keeps them in ascending order of
 * their ids. Frame decides when to ask, and AddNews takes in answers, including those that
 * ChatPanel gets for a sent message. ApplyFilter then rebuilds the shown list and raises the
 * revision by which the views notice a change.
 */
#include "social/chat/world_chat.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/records/api.h"
#include "data/records/constants.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "session/heartbeat.h"
#include "session/net/request.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(WorldChat)

namespace {

constexpr double OpenInterval = 1.5, ClosedInterval = 10, MaxInterval = 60;  // Seconds between two requests.
// More messages are kept than shown, so that a player's messages can appear when he is unblocked.
constexpr std::ptrdiff_t MaxKept = 500, MaxShown = 100;

template <class Messages>
void KeepLast(Messages& messages, std::ptrdiff_t count) {
    // With 503 messages and a count of 500, the first 3 are erased.
    if (std::ssize(messages) > count) messages.erase(messages.begin(), messages.end() - count);
}

}  // namespace

bool WorldChat::IsDue() const {
    const double interval = Screens::IsOpen("Chat") ? OpenInterval : ClosedInterval;
    // Each failure doubles the interval: a closed chat waits 10, 20, 40 and then at most 60
    // seconds.
    return Time::RealSeconds() >= fetchedAt_ + std::min(std::ldexp(interval, failures_), MaxInterval);
}

void WorldChat::Frame() {
    if (fetching_ || paused_ || !IsDue()) return;
    if (!Heartbeat::IsPlaying() || Screens::IsOpen("Sleep")) return;
    if (DataHandler::IsStageCleared(DataHandler::Const->chatOpenStage)) FetchNews();
}

Routine WorldChat::FetchNews() {
    // fetchedAt_ only changes with the answer, so this flag keeps Frame from sending a request in
    // each frame until then.
    fetching_ = true;
    Request request(BackgroundRequest);
    auto news = co_await request.Send(Api::NewChatMessages.WithNumber(NewestId()));
    fetching_ = false;
    fetchedAt_ = Time::RealSeconds();
    connected_ = news.has_value();
    failures_ = connected_ ? 0 : failures_ + 1;
    if (news) AddNews(std::move(*news));
}

void WorldChat::AddNews(nChatNews news) {
    if (!news.messages) return;
    const int oldNewest = newestId_;
    newestId_ = std::max(newestId_, 0);  // Marks the chat as loaded, even without any message.
    for (nChatMessage& message : *news.messages) {
        // An answer to a sent message and a regular fetch may bring the same message twice.
        if (message.id <= newestId_) continue;
        newestId_ = message.id;
        messages_.push_back(std::move(message));
    }
    // The first answer turns -1 into 0, so it passes here even without messages and the views
    // learn that the chat is loaded.
    if (newestId_ == oldNewest) return;
    KeepLast(messages_, MaxKept);
    ApplyFilter();
}

void WorldChat::ApplyFilter() {
    shownMessages_.clear();
    std::ranges::copy_if(messages_, std::back_inserter(shownMessages_),
                         [this](const nChatMessage& message) { return filter.ShouldShow(message); });
    KeepLast(shownMessages_, MaxShown);
    ++revision_;
}
