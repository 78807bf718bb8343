#pragma once

#include <memory>

#include "engine/base/http.h"

// A single HTTP request that a routine waits for. The destructor cancels it.
//
//     const Transfer transfer({.url = address});
//     while (!transfer.HasArrived()) co_await NextFrame();
class Transfer {
public:
    explicit Transfer(HttpRequest request) {
        requestId_ = Http().Send(std::move(request), [state = state_](const HttpAnswer& answer) {
            state->answer = answer;
            state->arrived = true;
        });
    }
    ~Transfer() {
        if (!state_->arrived) Http().Cancel(requestId_);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    bool HasArrived() const { return state_->arrived; }
    const HttpAnswer& Answer() const { return state_->answer; }

private:
    struct State {
        HttpAnswer answer;
        bool arrived = false;
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();
    int requestId_ = 0;
};
