/*
 * Treats every group as present, so Download merely posts `done` and Choose has no effect.
 */
#include "platform/catalog.h"

#include "engine/scene/world.h"

namespace {

class LocalCatalog : public Catalog {
public:
    void Choose(int) override {}
    void Download(std::string, std::function<void()> done) override { World::Post(std::move(done)); }
};

}  // namespace

std::unique_ptr<Catalog> Catalog::MakeLocal() {
    return std::make_unique<LocalCatalog>();
}
