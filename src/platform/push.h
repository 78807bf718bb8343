#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// Messages that the game's makers send to players. The local one sends none.
class Push {
public:
    virtual ~Push() = default;
    // May be called on any thread.
    virtual void Listen(std::function<void(std::string title, std::string text)> message) = 0;

    static std::unique_ptr<Push> MakeLocal();
};
