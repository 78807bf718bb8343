/*
 * Listen ignores its listener, so no token and no message ever arrives.
 */
#include "platform/push_messages.h"

namespace {

class LocalPushMessages : public PushMessages {
public:
    void Listen(Listener) override {}
};

}  // namespace

std::unique_ptr<PushMessages> PushMessages::MakeLocal() {
    return std::make_unique<LocalPushMessages>();
}
