/*
 * Skips the fetching: any label succeeds, and `done` is posted instead of running inside the call.
 */
#include "platform/catalogue.h"

#include "engine/scene/world.h"

namespace {

class LocalCatalogue : public Catalogue {
public:
    void Choose(int) override {}
    void Download(std::string, std::function<void()> done) override { World::Post(std::move(done)); }
};

}  // namespace

std::unique_ptr<Catalogue> Catalogue::MakeLocal() {
    return std::make_unique<LocalCatalogue>();
}
