#include "app/net/request.h"

#include <utility>
Request::Request(int& busy, RequestOptions options) : busy_(&busy), options_(options) {
    ++busy;
    if (options.cover) cover_ = CoverCamera::Take();
}

Request::~Request() {
    Finish();
}

void Request::Finish() {
    if (int* busy = std::exchange(busy_, nullptr)) --*busy;
    cover_.Release();
}

SvError Request::Error() const {
    return last_ ? last_->error : SvError();
}

Request::Answering<std::string> Request::GetFile(std::string_view name) {
    Answering<std::string> answering;
    Send({UrlApi::GetAssetUrl(name), false, {}, options_, {}}, answering.exchange_, answering.answer_);
    return answering;
}

void Request::Send(SvConnectManager::Message message, std::shared_ptr<Exchange> exchange,
                   std::shared_ptr<std::string> text) {
    last_ = exchange;
    message.options.cover = false;  // it is held already
    SvConnectManager::Instance().Send(
        std::move(message),
        [exchange, text](const std::string& answer) {
            if (text) *text = answer;
            exchange->done = exchange->ok = true;
        },
        [exchange](const SvError& error) {
            exchange->error = error;
            exchange->done = true;
        });
}
