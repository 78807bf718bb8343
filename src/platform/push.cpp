#include "platform/push.h"

namespace {

class NoPush : public Push {
public:
    void Listen(std::function<void(std::string title, std::string text)>) override {}
};

}  // namespace

std::unique_ptr<Push> Push::MakeLocal() {
    return std::make_unique<NoPush>();
}
