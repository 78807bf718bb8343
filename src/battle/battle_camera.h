#pragma once

#include <array>

#include "engine/scene/tween.h"
#include "ui/kit/manager.h"

class Camera;

// Follows the hero over the field without ever showing its edge, in three sizes that the player chooses from,
// and shakes when blows land. Its object's first child is the camera.
class BattleCamera : public Manager<BattleCamera> {
public:
    static void SetTarget(Object* target);
    static void SetTrace(bool on);
    static void JumpTo(Vec2 to);                       // at once …
    static void MoveToCamera(float seconds, Vec2 to);  // … or gliding; both stop at the field's edge
    static int SelectZoom(int level);                  // -1: not while it glides
    static int NextZoom();                             // to the next level
    static int GetZoom();
    static void ShakeCamera(float seconds, float strength, int vibrato);  // a stronger shake wins
    static void SetShake(bool on);
    static bool SgetShake();
    static void CameraXRangeChange(int halfWidth);

    void Created() override;
    void LateFrame() override;

    Rect Clamp() const;  // where it may stand at the present size

private:
    static constexpr int Levels = 3;

    void InitCamera();
    void MoveCamera(Vec2 to);
    Vec2 Clamped(Vec2 to) const;
    int ChangeZoom(int level);

    Camera* cameraControl = nullptr;
    Ref<Object> trfTarget;
    bool isShake = false;
    bool bTraceTarget = false;
    int iZoom = 1;
    float saveStrength = 0;
    float maxX = 25;
    std::array<float, Levels> cameraSize{};
    Vec2 screen_;  // that the sizes were made for
    Tween twcMove, shake_;
};
