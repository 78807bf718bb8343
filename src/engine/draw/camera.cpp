/*
 * Converts between world and screen positions, and keeps the program's lists of cameras, layers
 * and lights. A layer's index is its place in the list of names, and also its bit in a camera's
 * mask and its place among the lights. Cameras enter and leave their list as they are constructed
 * and destroyed.
 */
#include "engine/draw/camera.h"

#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"

namespace {

constexpr size_t MaxLayers = 32;

std::vector<std::string>& LayerNames() {
    // Created at first use, so that static objects in other files can ask for layers while they
    // are initialized.
    static std::vector<std::string> names{"Default"};
    return names;
}

std::array<Color, MaxLayers> lights;
std::vector<Camera*> cameras;

}  // namespace

uint32_t LayerIndex(std::string_view name) {
    auto& names = LayerNames();
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return uint32_t(found - names.begin());
    // A mask has 32 bits, so a further index couldn't be shifted into it.
    if (names.size() == MaxLayers) {
        Log::Error("There are already {} layers, so the layer \"{}\" counts as \"Default\"", MaxLayers, name);
        return 0;
    }
    names.emplace_back(name);
    return uint32_t(names.size() - 1);
}

uint32_t LayerMask(std::string_view names) {
    uint32_t mask = 0;
    while (!names.empty()) {
        // The last name has no space after it, so the end is limited to the text's size. Repeated
        // spaces give empty names, which are skipped.
        const size_t end = std::min(names.find(' '), names.size());
        if (end > 0) mask |= 1u << LayerIndex(names.substr(0, end));
        names.remove_prefix(std::min(end + 1, names.size()));
    }
    return mask;
}

Camera::Camera() {
    cameras.push_back(this);
}

Camera::~Camera() {
    std::erase(cameras, this);
}

const std::vector<Camera*>& Camera::All() {
    return cameras;
}

Camera* Camera::Main() {
    for (Camera* camera : cameras)
        if (camera->IsRunning()) return camera;
    return nullptr;
}

Vec2 Camera::ToScreen(Vec3 world) const {
    // The object's position is at the center of the screen. With a height of 640 points and a
    // halfHeight of 5, a world unit takes 64 points.
    return (world - object->WorldPosition()).XY() * (Screen::Height / 2 / halfHeight) + Screen::Size() / 2;
}

Vec2 Camera::ToWorld(Vec2 screen) const {
    return object->WorldPosition().XY() + (screen - Screen::Size() / 2) * (halfHeight * 2 / Screen::Height);
}

Rect Camera::VisibleArea() const {
    const Vec2 size = Screen::Size() * (halfHeight * 2 / Screen::Height);
    const Vec2 corner = object->WorldPosition().XY() - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

void Light::Set(std::string_view layer, const Color& tint) {
    lights[LayerIndex(layer)] = tint;
}

const Color& Light::Get(uint32_t layerIndex) {
    // An index beyond the last layer gets the last layer's light instead of reading outside the
    // array.
    return lights[std::min<size_t>(layerIndex, MaxLayers - 1)];
}

void Light::Reset() {
    lights.fill({});
}
