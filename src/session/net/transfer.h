#pragma once

#include <memory>

#include "engine/base/http.h"

// A single HTTP request that a routine waits for. The destructor cancels it.
//
//     const Transfer transfer({.url = address});
//     while (!transfer.IsDone()) co_await NextFrame();
class Transfer {
public:
    explicit Transfer(HttpRequest request) {
        requestId_ = Http().Send(std::move(request), [state = state_](const HttpAnswer& answer) {
            state->answer = answer;
            state->done = true;
        });
    }
    ~Transfer() {
        if (!state_->done) Http().Cancel(requestId_);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    bool IsDone() const { return state_->done; }  // Also true after a failure.
    const HttpAnswer& Answer() const { return state_->answer; }

private:
    struct State {
        HttpAnswer answer;
        bool done = false;
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();
    int requestId_ = 0;
};
