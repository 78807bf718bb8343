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
#include "ui/screens/game_screen.h"

// One exchange with the game server, read from top to bottom:
//
//     Routine WeaponPanel::Equip(int weapon) {
//         if (screen.Busy()) co_return;
//         Request request(screen);
//         auto answer = co_await request.Send(Api::EquipWeapon, nIdLv(weapon));
//         if (!answer) co_return;  // nothing was done, and the player has been told why
//
// A request that changes something is done once or not at all, and its caller always learns which: where the
// answer gets lost, it is asked for until it comes. The routine goes on until then, whatever covers or closes
// its screen. What the answer grants and takes is in the store before the caller goes on.
//
// While it lives, the screen is busy and the input cover held; both are given back exactly once, whatever
// happens to the routine.
class Request {
public:
    explicit Request(GameScreen& screen, RequestOptions options = {});
    explicit Request(RequestOptions options = {});  // of no screen
    ~Request();
    Request(const Request&) = delete;
    Request& operator=(const Request&) = delete;

    template <class T>
    class Answering {
    public:
        bool await_ready() const { return exchange_->done; }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
            const auto done = [exchange = exchange_] { return exchange->done; };
            WaitFor wait = Until(done);
            wait.wait.lasting = true;
            wait.await_suspend(waiter);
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
        return Start(endpoint, Json::Write(body));
    }
    template <Record Answer>
    Answering<Answer> Send(const Endpoint<NoBody, Answer>& endpoint) {
        return Start(endpoint, {});
    }

    Answering<std::string> GetFile(std::string_view name);  // of the content bucket

    ServerError Error() const;  // of the last exchange
    void Finish();              // gives the screen and the cover back now

private:
    template <class Body, Record T>
    Answering<T> Start(const Endpoint<Body, T>& endpoint, std::string body) {
        Answering<T> answering;
        const auto read = [answer = answering.answer_](const std::string& text, std::string& error) {
            *answer = T();  // an earlier attempt may have filled half of it
            return Json::Read(text, FieldsOf<T>(), answer.get(), &error);
        };
        answering.exchange_ = Transmit({.url = Addresses::OfApi(endpoint.Path()),
                                        .method = endpoint.method,
                                        .turn = endpoint.turn,
                                        .body = std::move(body),
                                        .options = options_,
                                        .read = read});
        return answering;
    }
    std::shared_ptr<Exchange> Transmit(Exchange exchange);

    std::optional<GameScreen::Work> work_;
    RequestOptions options_;
    InputCover::Held cover_;
    std::shared_ptr<Exchange> last_;
};
