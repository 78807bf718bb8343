/*
 * Turns the server client's callbacks into flags on a shared exchange that the waiting routine
 * watches, and holds the busy counter and input cover meanwhile.
 */
#include "app/net/request.h"

#include <utility>

Request::Request(int& busy, RequestOptions options) : busy_(&busy), options_(options) {
    ++busy;
    if (options.cover) cover_ = InputCover::Take();
}

Request::~Request() {
    Finish();
}

void Request::Finish() {
    // Clearing the pointer makes a second call, such as the destructor's after an early finish,
    // leave the counter alone.
    if (int* busy = std::exchange(busy_, nullptr)) --*busy;
    cover_.Release();
}

ServerError Request::Error() const {
    return last_ ? last_->error : ServerError();
}

Request::Answering<std::string> Request::GetFile(std::string_view name) {
    Answering<std::string> answering;
    Transmit({UrlApi::GetAssetUrl(name), false, {}, options_, {}}, answering.exchange_, answering.answer_);
    return answering;
}

void Request::Transmit(ServerClient::Message message, std::shared_ptr<Exchange> exchange,
                       std::shared_ptr<std::string> text) {
    last_ = exchange;
    message.options.cover = false;  // it is held already
    // The callbacks co-own the exchange and text, so these outlive a request destroyed before the
    // answer.
    ServerClient::Instance().Send(
        std::move(message),
        [exchange, text](const std::string& answer) {
            // Null for record answers, which the message's reader fills.
            if (text) *text = answer;
            exchange->done = exchange->ok = true;
        },
        [exchange](const ServerError& error) {
            exchange->error = error;
            exchange->done = true;
        });
}
