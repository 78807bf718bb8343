#pragma once

#include <functional>
#include <string_view>

#include "platform/service.h"

// Short films that players watch for a reward. Without an advertiser the reward comes at once.
class Advertisements {
public:
    enum class Outcome { Watched, Skipped, Failed };

    virtual ~Advertisements() = default;
    virtual void Start() = 0;
    // Always answers, once and on the main thread.
    virtual void Show(std::string_view place, std::function<void(Outcome)> done) = 0;

    static std::unique_ptr<Advertisements> MakeLocal();
};
