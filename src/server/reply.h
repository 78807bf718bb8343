#pragma once

#include <optional>
#include <string>
#include <utility>

#include "data/records/server_error.h"

// An answer that has been written as JSON already.
template <class Answer>
struct SerializedAnswer {
    std::string text;
};

// The result of a handler: an answer, or the reason for refusing the request.
template <class T>
class Reply {
public:
    Reply(T answer) : answer_(std::move(answer)) {}
    Reply(eErrorCode refusal) : refusal_(refusal) {}

    explicit operator bool() const { return answer_.has_value(); }
    const T& operator*() const { return *answer_; }
    T& operator*() { return *answer_; }
    T* operator->() { return &*answer_; }
    eErrorCode Refusal() const { return refusal_; }

private:
    std::optional<T> answer_;
    eErrorCode refusal_ = eErrorCode::NONE;
};
