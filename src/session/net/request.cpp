#include "session/net/request.h"

#include "session/net/server_client.h"

Request::Request(GameScreen& screen, RequestOptions options) : Request(options) {
    work_ = screen.KeepBusy();
}

// A stopped client never answers, and the player must be able to close its last message.
Request::Request(RequestOptions options) : options_(options) {
    if (options.cover && !ServerClient::Stopped()) cover_ = InputCover::Take();
}

Request::~Request() {
    Finish();
}

void Request::Finish() {
    work_.Release();
    cover_.Release();
}

ServerError Request::Error() const {
    return last_ && last_->setback ? last_->setback->error : ServerError();
}

Request::Answering<std::string> Request::GetFile(std::string_view name) {
    Answering<std::string> pending;
    Exchange state{.url = Addresses::OfFile(name), .options = options_, .isFile = true};
    state.options.login = false;
    state.read = [answer = pending.answer_](const std::string& text, std::string&) {
        *answer = text;
        return true;
    };
    pending.exchange_ = Transmit(std::move(state));
    return pending;
}

std::shared_ptr<Exchange> Request::Transmit(Exchange state) {
    last_ = std::make_shared<Exchange>(std::move(state));
    ServerClient::Instance().Send(last_);
    return last_;
}
