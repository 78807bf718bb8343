/*
 * Writes each notification to the log at once, even one planned for later. Nothing is kept, so
 * CancelAll has nothing to do.
 */
#include "platform/notifications.h"

#include "engine/base/log.h"

namespace {

class LocalNotifications : public Notifications {
public:
    void Start(std::span<const NotificationChannel>) override {}
    void Send(const Notification& notification) override {
        Log::Info("Notification {}: {} {}", notification.time ? "planned" : "shown", notification.title,
                  notification.text);
    }
    void CancelAll() override {}
};

}  // namespace

std::unique_ptr<Notifications> Notifications::MakeLocal() {
    return std::make_unique<LocalNotifications>();
}
