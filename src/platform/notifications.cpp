#include "platform/notifications.h"

namespace {

class LocalNotifications : public Notifications {
public:
    void Order(Notice notice) override { ordered_.push_back(std::move(notice)); }
    void CancelAll() override { ordered_.clear(); }
    const std::vector<Notice>& Ordered() const override { return ordered_; }
    void Subscribe(std::string_view, bool) override {}

private:
    std::vector<Notice> ordered_;
};

}  // namespace

std::unique_ptr<Notifications> Notifications::MakeLocal() {
    return std::make_unique<LocalNotifications>();
}
