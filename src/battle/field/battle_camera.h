#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/scene/object.h"
#include "engine/scene/tween.h"
#include "ui/kit/scene_singleton.h"

class Camera;

// Follows the hero at one of three zoom levels that the player chooses, and shakes when hits land. Near the
// field's edge the hero isn't in the middle of the view. The first child of its object is the camera.
class BattleCamera : public Component, public SceneSingleton<BattleCamera> {
public:
    static void Follow(Object* target);  // Null: the camera stands still.
    // Moves toward an enemy of that height while it is near the hero; null: toward nobody.
    static void Watch(Object* enemy, float height = 0);
    // Both show this position: in the middle of the view, unless it is near the field's edge.
    static void JumpTo(Vec2 position);
    static void GlideTo(Vec2 position, float seconds);
    // Limits how far the field is shown to the left and right of its middle, in units. The camera shows more
    // only to keep a fighter in view.
    static void SetReach(float halfWidth);
    // `vibrato` is the number of swings a second. A weaker shake doesn't replace a stronger one.
    static void Shake(float seconds, float strength, int vibrato);
    // Shows the fight in this part of a screen, beside its sheet; null: in the middle.
    static void CenterOnStage(Object* stage);
    static bool IsOnStage() { return Current()->stage_ != nullptr; }
    // Keeps the fight clear of these panels. Those at the sides narrow the free view from there, those in the
    // middle from above. The hero also stays to the left of the buttons at the lower right.
    static void AvoidPanels(const std::vector<Object*>& panels, Object* buttons);
    static std::vector<Rect> VisiblePanels();  // Returns their areas on the screen.
    static Rect FreeView();                    // The part of the screen between the panels.
    static float ScreenPointsPerUnit();

    // Selects the level, or the first one if there is no such level. Returns the selected level, or -1 while
    // the camera glides.
    static int SelectZoom(int level);
    static int Zoom() { return Current()->zoom_; }  // The index of the level.

    void Created() override;
    void LateFrame() override;

    Rect PositionRange() const;  // The camera leaves this range only to keep a fighter in view.

private:
    static constexpr int ZoomCount = 3;

    void FitScreen();
    void ShiftToStage();
    void LeanToEnemy();
    void GlideToTarget();
    // Returns the x nearest to `from` at which the camera shows `x`, and `halfWidth` on both sides of it,
    // clear of the panels.
    float XToShow(float from, float x, float halfWidth) const;
    // Returns `from`, or a higher y if the panels at the top would cover the enemy's head. Doesn't rise so
    // far that the buttons would cover the hero's feet.
    float YToShow(float from, float enemyHead, float heroFeet) const;
    Vec2 ClampToRange(Vec2 position) const;
    void MoveTo(Vec2 to) { object->SetPosition(ClampToRange(to)); }

    Camera* camera_ = nullptr;
    Ref<Object> target_, enemy_;
    float enemyHeight_ = 0;
    // Offsets in units: toward the watched enemy, and from a new target that the camera still glides to.
    Vec2 enemyOffset_, glideOffset_;
    // The camera's position when it began to follow the target. Empty after one frame.
    std::optional<Vec2> startPosition_;
    Ref<Object> stage_;
    std::vector<Ref<Object>> panels_;
    Ref<Object> buttons_;
    // How far the target is shown from the screen's middle, as a fraction of the screen's width.
    float stageShift_ = 0;
    int zoom_ = 1;
    float shakeStrength_ = 0;
    float reach_ = 25;
    std::array<float, ZoomCount> halfHeights_{};  // Half the view's height at each zoom level, in units.
    Vec2 screenSize_;                             // The screen's size at the last FitScreen.
    Tween glide_, shake_;
};
