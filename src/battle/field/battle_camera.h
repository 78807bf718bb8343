#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/scene/object.h"
#include "engine/scene/tween.h"
#include "ui/kit/scene_singleton.h"

class Camera;

// Follows the hero over the field without ever showing its edge, in three sizes that the player chooses from,
// and shakes when blows land. Its object's first child is the camera.
class BattleCamera : public Component, public SceneSingleton<BattleCamera> {
public:
    static void Follow(Object* target);  // null: it stays where it is
    // Leans over to an enemy of that height while it is near; null: to nobody.
    static void Watch(Object* enemy, float height = 0);
    static void JumpTo(Vec2 to);                  // at once …
    static void GlideTo(Vec2 to, float seconds);  // … or gliding; both stop at the field's edge
    static void SetReach(float halfWidth);        // of what it may see
    static void Shake(float seconds, float strength, int vibrato);  // a stronger shake wins
    // Keeps the fight in that part of a screen, beside its sheet; null: in the middle.
    static void ShowOn(Object* stage);
    static bool IsOnAStage() { return Current()->stage_ != nullptr; }
    // Keeps the fight clear of these panels. Those at the sides narrow the free view from there, those in the
    // middle from above. The hero also stays to the left of the buttons at the lower right.
    static void KeepClearOf(const std::vector<Object*>& panels, Object* buttons);
    static std::vector<Rect> Panels();  // those that are there now, on the screen
    static Rect FreeView();             // the part of the screen between them
    static float PointsPerUnit();

    // The player's settings.
    static int SelectZoom(int level);  // -1: not while it glides
    static int Zoom() { return Current()->zoom_; }

    void Created() override;
    void LateFrame() override;

    Rect Range() const;  // where it may stand at the present size

private:
    static constexpr int Levels = 3;

    void FitScreen();
    void StepAside();
    void LeanOver();
    void CatchUp();
    // Returns the place nearest to `from` at which the camera shows `place` clear of the panels.
    float Showing(float from, float place, float halfWidth) const;
    // Returns a place above `from`, if it must rise to show the head below the panels at the top.
    float Rising(float from, float head, float heroFeet) const;
    Vec2 InRange(Vec2 place) const;
    void MoveTo(Vec2 to) { object->SetPosition(InRange(to)); }

    Camera* camera_ = nullptr;
    Ref<Object> target_, enemy_;
    float enemyHeight_ = 0;
    Vec2 lean_, behind_;             // in units
    std::optional<Vec2> comesFrom_;  // until it has followed the target for a frame
    Ref<Object> stage_;
    std::vector<Ref<Object>> panels_;
    Ref<Object> buttons_;
    float aside_ = 0;  // of the screen's width, from its middle to where the target is shown
    int zoom_ = 1;
    float shakeStrength_ = 0;
    float reach_ = 25;
    std::array<float, Levels> halfHeights_{};
    Vec2 screen_;  // that the heights were made for
    Tween glide_, shake_;
};
