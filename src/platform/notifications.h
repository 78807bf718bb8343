#pragma once

#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "platform/service.h"

// Messages that the device shows while the game isn't open, and those that the game's makers push to players.
// The local one keeps what was ordered and shows nothing.
class Notifications {
public:
    struct Notice {
        std::string title, text;
        DateTime at;  // UTC; the lowest date-time: now
    };

    virtual ~Notifications() = default;
    virtual void Order(Notice notice) = 0;
    virtual void CancelAll() = 0;
    virtual const std::vector<Notice>& Ordered() const = 0;
    virtual void Subscribe(std::string_view topic, bool wanted) = 0;  // pushed messages of that kind

    static std::unique_ptr<Notifications> MakeLocal();
};
