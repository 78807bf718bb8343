#pragma once

#include <optional>
#include <span>
#include <string>

#include "engine/base/date_time.h"
#include "platform/service.h"

struct NotificationChannel {
    const char *id, *name, *description;
    bool urgent = false;  // Its notifications may make a sound and appear over other apps.
};

struct Notification {
    std::string channel;  // The id of a registered channel.
    std::string title, text;
    std::string smallIcon, largeIcon;
    std::optional<DateTime> time;  // UTC. If empty, it is shown at once.
};

// Messages that the device shows even while the game is closed. The local implementation writes them to the
// log.
class Notifications {
public:
    virtual ~Notifications() = default;
    // Registers the channels, and asks the player for permission on devices that require it.
    virtual void Start(std::span<const NotificationChannel> channels) = 0;
    virtual void Send(const Notification& notification) = 0;
    virtual void CancelAll() = 0;  // Cancels planned notifications and removes shown ones.

    static std::unique_ptr<Notifications> MakeLocal();
};
