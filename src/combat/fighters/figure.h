#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string_view>

#include "engine/base/timer.h"

class Object;
class SkeletonData;
class SkeletonView;
class SpriteView;

// The scale of figures on the field. Common monsters and elites are scaled down further.
constexpr float FighterScale = 0.75f;

// What a fighter is doing. Each activity has a clip.
enum class Activity { Idle, Move, Attack, HitReaction, Die, WarpIn, WarpOut, Rush };

// The events that a clip reports to its fighter.
enum class ClipEvent { AttackLands, AttackEnds, HitReactionEnds, WarpedIn, WarpedOut };

// The looks of a fighter: its skeleton and shadow, its current clip, where it faces, and its colors. It knows
// nothing of health or the field.
class Figure {
public:
    void Attach(Object& body, SkeletonView& skeleton, SpriteView& shadow);
    void Wear(const std::shared_ptr<const SkeletonData>& data);
    void Resize(float size);  // Scales skeleton and shadow. Called once.

    void SetActivity(Activity activity);  // Does nothing if this is the current activity, except for attacks.
    void StartActivity(Activity activity);            // Always restarts the clip.
    void PlayClip(std::string_view name, bool loop);  // Doesn't change the activity.
    void PlayGesture(std::string_view name);          // Plays the clip once while standing, then idles again.
    Activity GetActivity() const { return activity_; }

    void Face(bool facesRight);
    void FaceTowards(float dx);  // 0 changes nothing.
    bool FacesRight() const { return facesRight_; }

    void Appear(float growSeconds);  // Also clears the effects of its previous life.
    void Flash();
    void FlashWhite();  // Marks the hit that kills it.
    void SetAlpha(float alpha);
    void SetChilled(bool chilled);  // Gives it the bluish tint of a slowed fighter.
    void Step(float dt);

    SkeletonView& Skeleton() const { return *skeleton_; }

    std::function<void(ClipEvent)> onEvent;
    float attackSpeed = 1;  // Speed of the attack clip; 1 is normal.

private:
    static constexpr size_t ActivityCount = size_t(Activity::Rush) + 1,
                            EventCount = size_t(ClipEvent::WarpedOut) + 1;

    void FindClipsAndEvents();
    void UpdateScale();
    void UpdateColors();

    Object* body_ = nullptr;
    SkeletonView* skeleton_ = nullptr;
    SpriteView* shadow_ = nullptr;
    std::array<int, ActivityCount> clipIndices_{};  // Indices in its skeleton.
    std::array<int, EventCount> eventIndices_{};
    Activity activity_ = Activity::Idle;
    bool facesRight_ = true, chilled_ = false;
    int gestureClip_ = -1;  // -1: none.
    float alpha_ = 1;
    Timer growing_, flash_, whiteFlash_;
};
