#include "session/net/request.h"

#include "session/net/server_client.h"

Request::Request(GameScreen& screen, RequestOptions options) : Request(options) {
    work_ = screen.KeepBusy();
}

// A stopped client answers nothing, and its last message must stay in reach.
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
    Answering<std::string> answering;
    Exchange exchange{.url = Addresses::OfFile(name), .options = options_, .isFile = true};
    exchange.options.login = false;
    exchange.read = [answer = answering.answer_](const std::string& text, std::string&) {
        *answer = text;
        return true;
    };
    answering.exchange_ = Transmit(std::move(exchange));
    return answering;
}

std::shared_ptr<Exchange> Request::Transmit(Exchange exchange) {
    last_ = std::make_shared<Exchange>(std::move(exchange));
    ServerClient::Instance().Send(last_);
    return last_;
}
