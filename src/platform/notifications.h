#pragma once

#include <optional>
#include <span>
#include <string>

#include "engine/base/date_time.h"
#include "platform/service.h"

struct NotificationChannel {
    const char *id, *name, *description;
    bool urgent = false;  // it may make a sound and lie over other apps
};

struct Notification {
    std::string channel;
    std::string title, text;
    std::string smallIcon, largeIcon;
    std::optional<DateTime> at;  // UTC; none: now
};

// Messages that the device shows, also while the game isn't in front. The local one writes to the log.
class Notifications {
public:
    virtual ~Notifications() = default;
    // Registers the channels, and asks the player's permission on devices that want it.
    virtual void Start(std::span<const NotificationChannel> channels) = 0;
    virtual void Send(const Notification& notification) = 0;
    virtual void CancelAll() = 0;  // planned and shown ones

    static std::unique_ptr<Notifications> MakeLocal();
};
