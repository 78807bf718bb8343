#include "assets/assets.h"
#include "core/global.h"
#include "engine/ui/screen_file.h"

namespace {

// Downloads the pictures for the scene's sprites from the same server as players do.
class SpriteTest : public Component {
public:
    void Started() override { Assets::Init(Global::CatalogServer); }
};

REGISTER_COMPONENT(SpriteTest)

}  // namespace
