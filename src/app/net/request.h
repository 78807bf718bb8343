#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "app/net/sv_connect_manager.h"
#include "app/net/url_api.h"
#include "engine/base/json.h"
#include "engine/base/routine.h"
#include "ui/cover_camera.h"

// One exchange with the game server, read from top to bottom:
//
//     Routine BagMgr::Equip(int weapon) {
//         if (iLoading > 0) co_return;
//         Request request(iLoading);
//         auto answer = co_await request.Post<nIdLv>(UrlApi::BagWeaponEquip, nIdLv(weapon));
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
        SvError error;
    };

    template <class T>
    class Answering {
    public:
        bool await_ready() const { return exchange_->done; }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
            const auto done = [exchange = exchange_] { return exchange->done; };
            Until(done).await_suspend(waiter);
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

    Answering<std::string> GetFile(std::string_view name);  // of the content bucket

    SvError Error() const;  // of the last exchange
    void Finish();          // gives the busy counter and the cover back now

private:
    template <Record T>
    Answering<T> Start(std::string_view path, std::string body, bool post) {
        Answering<T> answering;
        Send({UrlApi::GetUrl(path), post, std::move(body), options_,
              SvConnectManager::Reader(answering.answer_)},
             answering.exchange_);
        return answering;
    }
    void Send(SvConnectManager::Message message, std::shared_ptr<Exchange> exchange,
              std::shared_ptr<std::string> text = {});

    int* busy_;
    RequestOptions options_;
    CoverCamera::Held cover_;
    std::shared_ptr<Exchange> last_;
};
