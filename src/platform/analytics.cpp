/*
 * Writes each event to the debug log as one line and ignores connections and users.
 */
#include "platform/analytics.h"

#include "engine/base/log.h"

namespace {

class LocalAnalytics : public Analytics {
public:
    void Connect() override {}
    void SetUser(Sink, std::string_view) override {}
    void Send(Sink sink, std::string_view event, const Parameters& details) override {
        // An event "login" with the detail "method" = "guest" becomes "login, method guest".
        std::string line(event);
        for (const auto& [key, value] : details) line.append(", ").append(key).append(" ").append(value);
        Log::Debug("Event for sink {}: {}", int(sink), line);
    }
};

}  // namespace

std::unique_ptr<Analytics> Analytics::MakeLocal() {
    return std::make_unique<LocalAnalytics>();
}
