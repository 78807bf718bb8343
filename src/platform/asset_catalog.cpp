/*
 * Has nothing to fetch: the server and the label are ignored, and `onDone` is posted, not called
 * inside Download.
 */
#include "platform/asset_catalog.h"

#include "engine/scene/world.h"

namespace {

class LocalCatalog : public AssetCatalog {
public:
    void SelectServer(int) override {}
    void Download(std::string, std::function<void()> onDone) override { World::Post(std::move(onDone)); }
};

}  // namespace

std::unique_ptr<AssetCatalog> AssetCatalog::MakeLocal() {
    return std::make_unique<LocalCatalog>();
}
