#include "assets/assets.h"
#include "core/global.h"
#include "engine/ui/screen_file.h"

namespace {

// Shows the scene's sprites as the game does: with the catalog that players get.
class SpriteTest : public Component {
public:
    void Started() override { Assets::Init(Global::CatalogServer); }
};

REGISTER_COMPONENT(SpriteTest)

}  // namespace
