#include "platform/analytics.h"

#include "engine/base/log.h"

namespace {

class LocalAnalytics : public Analytics {
public:
    void Start() override {}
    void SetUser(std::string_view) override {}
    void Event(std::string_view name, const Details& details) override {
        std::string line(name);
        for (const auto& [key, value] : details) line.append(", ").append(key).append(" ").append(value);
        Log::Debug("Event: {}", line);
    }
};

}  // namespace

std::unique_ptr<Analytics> Analytics::MakeLocal() {
    return std::make_unique<LocalAnalytics>();
}
