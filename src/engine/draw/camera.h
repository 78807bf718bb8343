#pragma once

#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/scene/component.h"

// Layers tell cameras apart: a camera draws the objects whose layer is in its mask. Names get their bit at
// first use; there are 32, and bit 0 is "Default".
uint32_t LayerBit(std::string_view name);    // the bit's number, for Object::layer: "BG", "Character" …
uint32_t LayerMask(std::string_view names);  // divided by spaces, for Camera::mask

// Looks at the world from its object's place. `halfHeight` is half the height of the picture in world units.
class Camera : public Component {
public:
    Camera();
    ~Camera() override;
    static Camera* Main();                         // the first that runs, by order; null where there is none
    static const std::vector<Camera*>& InOrder();  // also those that don't run

    uint32_t mask = ~0u;
    float halfHeight = 5;
    int order = 0;  // a higher one draws later
    Color background{0, 0, 0, 0};

    Vec2 ToScreen(Vec3 world) const;  // in layout points from the screen's lower left corner
    Vec2 ToWorld(Vec2 screen) const;
    Rect View() const;  // the world rectangle that it sees
};

// Tints for everything in a layer: darkness, a flash, a colored evening.
namespace Light {
void Set(std::string_view layer, const Color& tint);
const Color& Get(uint32_t layerBit);
void Reset();  // white everywhere
}  // namespace Light
