#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "engine/base/routine.h"
#include "session/net/addresses.h"
#include "session/net/request_state.h"
#include "ui/kit/input_cover.h"
#include "ui/screens/game_screen.h"

// Sends a request to the game server and waits for the answer, in one routine:
//
//     Routine WeaponsPanel::Equip() {
//         const int id = selectedId_;
//         Request request(screen_);
//         const auto answer = co_await request.Send(Api::EquipWeapon, nIdLv{id});
//         request.Finish();
//         // Without an answer nothing was done, and a message has told the player why.
//         if (!answer || !EquipWeapon(id)) co_return;
//         …
//     }
//
// The server handles a request that changes something once or not at all, and the caller learns which: if the
// answer gets lost, the client repeats the request until it has one. Exceptions: quiet requests give up after
// two repeats, the game ends after a dozen invalid answers in a row, and a server without a ledger isn't
// asked again. The routine keeps waiting, even if another screen covers or closes its own. When it continues,
// the store already holds what the answer grants and takes.
//
// As long as the Request object lives, the screen is busy and, unless the options say otherwise, the input
// cover is held. Its destructor releases both.
class Request {
public:
    explicit Request(GameScreen& screen, RequestOptions options = {});
    explicit Request(RequestOptions options = {});  // Keeps no screen busy.
    ~Request();
    Request(const Request&) = delete;
    Request& operator=(const Request&) = delete;

    template <class T>
    class PendingAnswer {
    public:
        bool await_ready() const { return state_->done; }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter) {
            const auto isDone = [state = state_] { return state->done; };
            WaitFor wait = Until(isDone);
            wait.wait.continuesWhileHidden = true;
            wait.await_suspend(waiter);
        }
        std::optional<T> await_resume() {
            if (state_->failure) return std::nullopt;
            return std::move(*answer_);
        }

    private:
        friend class Request;
        std::shared_ptr<RequestState> state_;
        std::shared_ptr<T> answer_ = std::make_shared<T>();
    };

    template <Record Body, Record Answer>
    PendingAnswer<Answer> Send(const Endpoint<Body, Answer>& endpoint,
                               const std::type_identity_t<Body>& body) {
        return Start(endpoint, Json::Write(body));
    }
    // GCC 12 destroys a record twice if it is created within a co_await. So a record with texts, lists or
    // large numbers needs a variable of its own.
    template <Record Body, Record Answer>
        requires(!std::is_trivially_destructible_v<Body>)
    PendingAnswer<Answer> Send(const Endpoint<Body, Answer>& endpoint,
                               std::type_identity_t<Body>&& body) = delete;

    template <Record Answer>
    PendingAnswer<Answer> Send(const Endpoint<NoBody, Answer>& endpoint) {
        return Start(endpoint, {});
    }

    // Downloads a file such as Addresses::TextsFile.
    PendingAnswer<std::string> GetFile(std::string_view name);

    ServerError Error() const;  // The error of the last request; its code is NONE after a success.
    void Finish();              // Releases the screen and the cover before the destructor does.

private:
    template <class Body, Record T>
    PendingAnswer<T> Start(const Endpoint<Body, T>& endpoint, std::string body) {
        PendingAnswer<T> pending;
        const auto read = [answer = pending.answer_](const std::string& text, std::string& error) {
            T parsed;
            if (!Json::Read(text, FieldsOf<T>(), &parsed, &error)) return false;
            *answer = std::move(parsed);
            return true;
        };
        pending.state_ = Transmit({.url = Addresses::ApiUrl(endpoint.Path()),
                                   .method = endpoint.method,
                                   .turn = endpoint.turn,
                                   .body = std::move(body),
                                   .options = options_,
                                   .parse = read});
        return pending;
    }
    std::shared_ptr<RequestState> Transmit(RequestState state);

    Hold busy_;
    RequestOptions options_;
    Hold cover_;
    std::shared_ptr<RequestState> lastRequest_;
};
