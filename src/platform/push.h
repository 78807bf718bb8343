#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "platform/service.h"

struct PushMessage {
    std::string title, text;  // both empty: it is for the game, not for the player
    std::vector<std::pair<std::string, std::string>> data;  // names and values
};

// Messages that the game's makers send to players. The local one sends none.
class Push {
public:
    // Both may be called on any thread.
    struct Listener {
        std::function<void(std::string token)> registered;  // under it this device is reached
        std::function<void(PushMessage)> message;
    };

    virtual ~Push() = default;
    virtual void Listen(Listener listener) = 0;

    static std::unique_ptr<Push> MakeLocal();
};
