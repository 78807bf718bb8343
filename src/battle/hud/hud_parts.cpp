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

HudParts::HudParts(Object& standInParent)
    : standInParent_(standInParent), hasInterface_(World::SceneRoot()->FindDeep(HudRoot)) {}

Object* HudParts::Find(const std::string& path) const {
    const std::vector<std::string> names = Text::Split(path, '/');
    // Only the first name is searched for in the whole scene; the others are looked up step by
    // step below it.
    Object* found = World::SceneRoot()->FindDeep(names.front());
    for (size_t i = 1; found && i < names.size(); ++i) {
        int index = 0;
        // "[2]" is cut to "2" and picks the child by index. If the text between the brackets is no
        // number, the whole is taken as a name.
        const bool hasIndex =
            names[i].front() == '[' && Text::ToInt(names[i].substr(1, names[i].size() - 2), index);
        found = hasIndex ? found->Child(index) : found->Child(names[i]);
    }
    if (found) return found;
    if (hasInterface_) Log::Error("The battle needs {}, which the screen lacks", path);
    return standInParent_.AddChild(path);
}

void HudParts::PopIn(Object* group) {
    GetOrAdd<Group>(group)->alpha = 1;
    group->SetActive(true);
    Tween::Scale(group, {1, 1}, 0.25f).StartFrom(0.6f).SetEase(Ease::OutBack);
}
