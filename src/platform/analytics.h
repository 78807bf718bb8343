#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/service.h"

// The outside services that count what players do. One that isn't up drops what it is sent. The local one
// writes to the debug log.
class Analytics {
public:
    enum class Sink {
        Engine,      // named events with what is known of the device
        Hosted,      // of the sign-in service's makers
        Revenue,     // follows advertisements
        Attribution  // learns where players come from
    };
    using Details = std::vector<std::pair<std::string, std::string>>;

    virtual ~Analytics() = default;
    virtual void Connect() = 0;  // at the start, and whenever the game is in front again
    virtual void SetUser(Sink sink, std::string_view userId) = 0;
    virtual void Send(Sink sink, std::string_view event, const Details& details = {}) = 0;

    static std::unique_ptr<Analytics> MakeLocal();
};
