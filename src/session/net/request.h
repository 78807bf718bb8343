#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "engine/base/routine.h"
#include "session/net/addresses.h"
#include "session/net/exchange.h"
#include "ui/kit/input_cover.h"

// One exchange with the game server, read from top to bottom:
//
//     Routine WeaponPanel::Equip(int weapon) {
//         if (busy > 0) co_return;
//         Request request(busy);
//         auto answer = co_await request.Send(Api::EquipWeapon, nIdLv(weapon));
//         if (!answer) co_return;  // nothing was done, and the player has been told why
//
// A request that changes something is done once or not at all, and its caller always learns which: where the
// answer gets lost, it is asked for until it comes.
//
// While it lives, the screen's busy counter is raised and the input cover held; both are given back exactly
// once, whatever happens to the routine.
class Request {
public:
    explicit Request(int& busy, RequestOptions options = {});
    ~Request();
    Request(const Request&) = delete;
    Request& operator=(const Request&) = delete;

    template <class T>
    class Answering {
    public:
        bool await_ready() const { return exchange_->done; }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
            const auto done = [exchange = exchange_] { return exchange->done; };
            Until(done).await_suspend(waiter);
        }
        std::optional<T> await_resume() {
            if (exchange_->setback) return std::nullopt;
            return std::move(*answer_);
        }

    private:
        friend class Request;
        std::shared_ptr<Exchange> exchange_;
        std::shared_ptr<T> answer_ = std::make_shared<T>();
    };

    template <Record Body, Record Answer>
    Answering<Answer> Send(const Endpoint<Body, Answer>& endpoint, const std::type_identity_t<Body>& body) {
        return Start<Answer>(endpoint.Path(), Json::Write(body), endpoint.method);
    }
    template <Record Answer>
    Answering<Answer> Send(const Endpoint<NoBody, Answer>& endpoint) {
        return Start<Answer>(endpoint.Path(), {}, endpoint.method);
    }

    Answering<std::string> GetFile(std::string_view name);  // of the content bucket

    ServerError Error() const;  // of the last exchange
    void Finish();              // gives the busy counter and the cover back now

private:
    template <Record T>
    Answering<T> Start(std::string_view path, std::string body, Method method) {
        Answering<T> answering;
        const auto read = [answer = answering.answer_](const std::string& text, std::string& error) {
            *answer = T();  // an earlier attempt may have filled half of it
            return Json::Read(text, FieldsOf<T>(), answer.get(), &error);
        };
        answering.exchange_ =
            Transmit({Addresses::OfApi(path), method, std::move(body), options_, false, read});
        return answering;
    }
    std::shared_ptr<Exchange> Transmit(Exchange exchange);

    int* busy_;
    RequestOptions options_;
    InputCover::Held cover_;
    std::shared_ptr<Exchange> last_;
};
