#include "battle/hud/hud_parts.h"

#include <vector>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"

namespace {

constexpr const char* HudRoot = "overField";

}  // namespace

HudParts::HudParts(Object& spare) : spare_(spare), shown_(World::Root()->FindDeep(HudRoot)) {}

Object* HudParts::Find(const std::string& path) const {
    const std::vector<std::string> names = Text::Split(path, '/');
    Object* found = World::Root()->FindDeep(names.front());
    for (size_t i = 1; found && i < names.size(); ++i) {
        int index = 0;
        const bool hasIndex =
            names[i].front() == '[' && Text::ToInt(names[i].substr(1, names[i].size() - 2), index);
        found = hasIndex ? found->Child(index) : found->Child(names[i]);
    }
    if (found) return found;
    if (shown_) Log::Error("The battle misses {} on the screen", path);
    return spare_.AddChild(path);
}

void HudParts::JumpIn(Object* group, float size) {
    Of<Group>(group)->alpha = 1;
    group->SetActive(true);
    Tween::Scale(group, {1, 1}, 0.25f).From(size).With(Ease::OutBack);
}
