#pragma once

#include <array>

#include "engine/scene/object.h"
#include "engine/scene/tween.h"
#include "ui/kit/scene_singleton.h"

class Camera;

// Follows the hero at one of three zoom levels that the player chooses, and shakes when hits land. Near the
// field's edge the hero isn't in the middle of the view. The first child of its object is the camera.
class BattleCamera : public Component, public SceneSingleton<BattleCamera> {
public:
    static void Follow(Object* target);  // Null: the camera stands still.
    // Both show this position: in the middle of the view, unless it is near the field's edge.
    static void JumpTo(Vec2 position);
    static void GlideTo(Vec2 position, float seconds);
    // Limits how far the field is shown to the left and right of its middle, in units.
    static void SetReach(float halfWidth);
    // `vibrato` is the number of swings a second. A weaker shake doesn't replace a stronger one.
    static void Shake(float seconds, float strength, int vibrato);
    // Shows the fight in this part of a screen, beside its sheet; null: in the middle.
    static void CenterOnStage(Object* stage);
    static bool IsOnStage() { return Current()->stage_ != nullptr; }

    // Selects the level, or the first one if there is no such level. Returns the selected level, or -1 while
    // the camera glides.
    static int SelectZoom(int level);
    static int Zoom() { return Current()->zoom_; }  // The index of the level.

    void Created() override;
    void LateFrame() override;

    Rect PositionRange() const;  // The area that it doesn't leave to follow its target.

private:
    static constexpr int ZoomCount = 3;

    void FitScreen();
    void ShiftToStage();
    Vec2 ClampToRange(Vec2 position) const;
    void MoveTo(Vec2 to) { object->SetPosition(ClampToRange(to)); }

    Camera* camera_ = nullptr;
    Ref<Object> target_;
    Vec2 glideOffset_;  // From a new target that the camera still glides to, in units.
    Ref<Object> stage_;
    // How far the target is shown from the screen's middle, as a fraction of the screen's width.
    float stageShift_ = 0;
    int zoom_ = 1;
    float shakeStrength_ = 0;
    float reach_ = 25;
    std::array<float, ZoomCount> halfHeights_{};  // Half the view's height at each zoom level, in units.
    Vec2 screenSize_;                             // The screen's size at the last FitScreen.
    Tween glide_, shake_;
};
