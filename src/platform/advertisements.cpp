#include "platform/advertisements.h"

namespace {

class NoAdvertisers : public Advertisements {
public:
    void Start() override {}
    void Show(std::string_view, std::function<void(Outcome)> done) override { done(Outcome::Watched); }
};

}  // namespace

std::unique_ptr<Advertisements> Advertisements::MakeLocal() {
    return std::make_unique<NoAdvertisers>();
}
