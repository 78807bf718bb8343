/*
 * Hands requests to ServerClient and holds the screen and the input cover meanwhile. This object,
 * ServerClient and the PendingAnswer share the state of a request, so the waiting routine sees the
 * result through it.
 */
#include "session/net/request.h"

#include "session/net/server_client.h"

Request::Request(GameScreen& screen, RequestOptions options) : Request(options) {
    busy_ = screen.KeepBusy();
}

// Shows no cover once ServerClient has stopped. No answer would release it, and it would block the message
// that lets the player quit.
Request::Request(RequestOptions options) : options_(options) {
    if (options.coversInput && !ServerClient::IsStopped()) cover_ = InputCover::Show();
}

Request::~Request() {
    Finish();
}

void Request::Finish() {
    // The destructor comes here again after an early call, so a second release must do nothing.
    busy_.Release();
    cover_.Release();
}

ServerError Request::Error() const {
    return lastRequest_ && lastRequest_->failure ? lastRequest_->failure->error : ServerError();
}

Request::PendingAnswer<std::string> Request::GetFile(std::string_view name) {
    PendingAnswer<std::string> pending;
    RequestState state{.url = Addresses::FileUrl(name), .options = options_, .isFile = true};
    // Files come from the bucket, so the player's token isn't sent along.
    state.options.needsSignIn = false;
    state.parse = [answer = pending.answer_](const std::string& text, std::string&) {
        *answer = text;
        return true;
    };
    pending.state_ = Transmit(std::move(state));
    return pending;
}

std::shared_ptr<RequestState> Request::Transmit(RequestState state) {
    // Error looks only at this newest state; an earlier PendingAnswer keeps its own.
    lastRequest_ = std::make_shared<RequestState>(std::move(state));
    ServerClient::Instance().Send(lastRequest_);
    return lastRequest_;
}
