#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// The hosted chat. The local one is a room for one: it gives back what is said.
class Chat {
public:
    struct Message {
        std::string channel, sender, text;
    };

    virtual ~Chat() = default;
    virtual void SignIn(std::string userCode, std::function<void(bool fine)> done) = 0;
    virtual void Join(std::string channel) = 0;
    virtual void Leave() = 0;  // the channel and the chat
    virtual bool Connected() const = 0;
    virtual void Say(std::string text) = 0;

    std::function<void(const Message&)> onMessage;

    static std::unique_ptr<Chat> MakeLocal();
};
