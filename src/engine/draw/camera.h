#pragma once

#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/scene/component.h"

// A camera draws the objects whose layer is in its mask. A layer such as "BG" or "Character" gets its index
// at first use. There are at most 32 layers, and "Default" has index 0.
uint32_t LayerIndex(std::string_view name);  // Returns the index for Object::layer.
uint32_t LayerMask(std::string_view names);  // Takes names separated by spaces.

// Shows the world around its object's position.
class Camera : public Component {
public:
    Camera();
    ~Camera() override;
    static Camera* Main();  // Returns the first running camera, or null if none is running.
    static const std::vector<Camera*>& All();  // Includes cameras that aren't running.

    uint32_t layerMask = ~0u;
    float halfHeight = 5;  // Half the height of the picture, in world units.
    Color background{0, 0, 0, 0};

    // Screen positions are layout points from the lower left corner.
    Vec2 ToScreen(Vec3 world) const;
    Vec2 ToWorld(Vec2 screen) const;
    Rect VisibleArea() const;  // In world units.
};

// Tints everything in a layer: darkness, a flash, a colored evening.
namespace Light {
void Set(std::string_view layer, const Color& tint);
const Color& Get(uint32_t layerIndex);
void Reset();  // Makes the light of all layers white.
}  // namespace Light
