/*
 * Drops the listener, so neither of its functions is ever called.
 */
#include "platform/push.h"

namespace {

class NoPush : public Push {
public:
    void Listen(Listener) override {}
};

}  // namespace

std::unique_ptr<Push> Push::MakeLocal() {
    return std::make_unique<NoPush>();
}
