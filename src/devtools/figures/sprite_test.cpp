#include "assets/assets.h"
#include "core/global.h"
#include "engine/ui/screen_file.h"

namespace {

// Shows the scene's sprites with the catalog that players download.
class SpriteTest : public Component {
public:
    void Started() override { Assets::Init(Global::CatalogServer); }
};

REGISTER_COMPONENT(SpriteTest)

}  // namespace
