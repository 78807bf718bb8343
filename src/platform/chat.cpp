/*
 * Echoes what the player says to `onMessage`, under the joined channel and the user's code. A
 * stored user code is what counts as connected, so text said before SignIn or after Leave is
 * dropped.
 */
#include "platform/chat.h"

namespace {

class LocalChat : public Chat {
public:
    void SignIn(std::string userCode, std::function<void(bool fine)> done) override {
        user_ = std::move(userCode);
        done(true);
    }
    void Join(std::string channel) override { channel_ = std::move(channel); }
    void Leave() override {
        user_.clear();
        channel_.clear();
    }
    bool Connected() const override { return !user_.empty(); }
    void Say(std::string text) override {
        if (Connected() && onMessage) onMessage({channel_, user_, std::move(text)});
    }

private:
    std::string user_, channel_;
};

}  // namespace

std::unique_ptr<Chat> Chat::MakeLocal() {
    return std::make_unique<LocalChat>();
}
