#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "engine/base/routine.h"
#include "ui/cover_camera.h"

// Why a request failed: the server's own words, or a code below 0 of the client.
struct SvError {
    int status = 0;
    int code = 0;
    std::string message;
    FIELDS(status, code, message)
};

struct RequestOptions {
    bool cover = true;  // hold the input cover until the answer is handled
    int retries = 0;
    bool saving = false;  // such requests run one at a time
    bool login = true;    // needs the signed-in player
    int server = -1;      // -1: the player's own
};

// One exchange with the game server, read from top to bottom:
//
//     Routine BagMgr::Equip(int weapon) {
//         if (iLoading > 0) co_return;
//         Request request(iLoading);
//         auto answer = co_await request.Post<nIdLv>(UrlApi::GearWeapon, nIdLv(weapon));
//         if (!answer) co_return;  // the player has been told why
//
// While it lives, the screen's busy counter is raised and the input cover held; both are given back exactly
// once, whatever happens to the routine.
class Request {
public:
    explicit Request(int& busy, RequestOptions options = {});
    ~Request();
    Request(const Request&) = delete;
    Request& operator=(const Request&) = delete;

    struct Exchange {
        bool done = false;
        bool ok = false;
        void* answer = nullptr;  // owned by the awaiting Answering
    };

    template <Record T>
    class Answering {
    public:
        bool await_ready() const { return exchange_->done; }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
            Until([exchange = exchange_] { return exchange->done; }).await_suspend(waiter);
        }
        std::optional<T> await_resume() {
            if (!exchange_->ok) return std::nullopt;
            return std::move(*answer_);
        }

    private:
        friend class Request;
        std::shared_ptr<Exchange> exchange_ = std::make_shared<Exchange>();
        std::shared_ptr<T> answer_ = std::make_shared<T>();
    };

    // `path` is one of UrlApi's.
    template <Record Answer, Record Body>
    Answering<Answer> Post(std::string_view path, const Body& body) {
        return Start<Answer>(path, Json::Write(body), true);
    }
    template <Record Answer>
    Answering<Answer> Post(std::string_view path) {  // without a body
        return Start<Answer>(path, {}, true);
    }
    template <Record Answer>
    Answering<Answer> Get(std::string_view path) {
        return Start<Answer>(path, {}, false);
    }

    const SvError& Error() const { return error_; }  // of the last failure
    void Finish();                                   // gives the busy counter and the cover back now

private:
    template <Record T>
    Answering<T> Start(std::string_view path, std::string body, bool post) {
        Answering<T> answering;
        answering.exchange_->answer = answering.answer_.get();
        Send(path, std::move(body), post, FieldsOf<T>(), answering.exchange_, answering.answer_);
        return answering;
    }
    void Send(std::string_view path, std::string body, bool post, const FieldTable& fields,
              std::shared_ptr<Exchange> exchange, std::shared_ptr<void> answer);

    int* busy_;
    RequestOptions options_;
    CoverCamera::Held cover_;
    SvError error_;
};
