#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/service.h"

// Sends events to services that count what players do. Events are lost if a service isn't connected. The
// local implementation writes to the debug log.
class Analytics {
public:
    enum class Sink {
        DeviceEvents,   // Some of its events name the device's model and system.
        SignInService,  // Belongs to the sign-in service.
        Advertising,    // Counts the advertisements that are shown and clicked.
        Attribution     // Finds out how players found the game.
    };
    using Parameters = std::vector<std::pair<std::string, std::string>>;

    virtual ~Analytics() = default;
    // Called each time the title opens or the game returns from the background.
    virtual void Connect() = 0;
    virtual void SetUser(Sink sink, std::string_view userId) = 0;
    virtual void Send(Sink sink, std::string_view event, const Parameters& details = {}) = 0;

    static std::unique_ptr<Analytics> MakeLocal();
};
