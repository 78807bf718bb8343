#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "platform/service.h"

struct PushMessage {
    std::string title, text;  // If both are empty, the message is for the game itself.
    std::vector<std::pair<std::string, std::string>> data;  // Names and values.
};

// Receives messages that the operator of the game sends to players. The local implementation gets none.
class PushMessages {
public:
    // Both functions may be called on any thread.
    struct Listener {
        std::function<void(std::string token)> onToken;  // The token is the address of this device.
        std::function<void(PushMessage)> onMessage;
    };

    virtual ~PushMessages() = default;
    virtual void Listen(Listener listener) = 0;

    static std::unique_ptr<PushMessages> MakeLocal();
};
