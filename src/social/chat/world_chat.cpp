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

constexpr double WhileOpen = 1.5, WhileClosed = 10, Longest = 60;  // Seconds between two requests.
// More messages are kept than shown, so that a player's messages can appear when he is unblocked.
constexpr std::ptrdiff_t MostKnown = 500, MostShown = 100;

template <class Messages>
void KeepLast(Messages& messages, std::ptrdiff_t count) {
    if (std::ssize(messages) > count) messages.erase(messages.begin(), messages.end() - count);
}

}  // namespace

bool WorldChat::IsDue() const {
    const double interval = Screens::IsOpen("Chat") ? WhileOpen : WhileClosed;
    return Time::Real() >= askedAt_ + std::min(std::ldexp(interval, failures_), Longest);
}

void WorldChat::Frame() {
    if (asking_ || paused_ || !IsDue()) return;
    if (!Heartbeat::Playing() || Screens::IsOpen("Sleep")) return;
    if (DataHandler::IsStageCleared(DataHandler::Const->chatOpenStage)) Ask();
}

Routine WorldChat::Ask() {
    asking_ = true;
    Request request(Quietly);
    auto news = co_await request.Send(Api::ChatSince.Times(Newest()));
    asking_ = false;
    askedAt_ = Time::Real();
    connected_ = news.has_value();
    failures_ = connected_ ? 0 : failures_ + 1;
    if (news) Take(std::move(*news));
}

void WorldChat::Take(nChatNews news) {
    if (!news.messages) return;
    const bool aloneChanged = alone_ != news.alone;
    alone_ = news.alone;
    const int oldNewest = newest_;
    newest_ = std::max(newest_, 0);
    for (nChatMessage& message : *news.messages) {
        if (message.id <= newest_) continue;
        newest_ = message.id;
        known_.push_back(std::move(message));
    }
    if (newest_ == oldNewest && !aloneChanged) return;
    KeepLast(known_, MostKnown);
    Sift();
}

void WorldChat::Sift() {
    shown_.clear();
    if (alone_) shown_.push_back({.msg = "chat_lonely"});
    std::ranges::copy_if(known_, std::back_inserter(shown_),
                         [this](const nChatMessage& message) { return filter.Shows(message); });
    KeepLast(shown_, MostShown);
    ++revision_;
}
