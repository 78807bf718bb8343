#include "platform/catalogue.h"

#include "engine/scene/world.h"

namespace {

class LocalCatalogue : public Catalogue {
public:
    void Choose(int) override {}
    const std::string& Address() const override { return address_; }
    void Download(std::string, std::function<void()> done) override { World::Post(std::move(done)); }

private:
    std::string address_ = "content";
};

}  // namespace

std::unique_ptr<Catalogue> Catalogue::MakeLocal() {
    return std::make_unique<LocalCatalogue>();
}
