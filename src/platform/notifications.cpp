#include "platform/notifications.h"

namespace {

class NoNotifications : public Notifications {
public:
    void RemindToReturn(DateTime) override {}
    void Show(std::string, std::string) override {}
    void CancelAll() override {}
};

}  // namespace

std::unique_ptr<Notifications> Notifications::MakeLocal() {
    return std::make_unique<NoNotifications>();
}
