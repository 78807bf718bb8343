#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string_view>

#include "combat/timer.h"

class Object;
class SkeletonData;
class SkeletonView;
class SpriteView;

constexpr float FighterScale = 0.75f;  // of every figure on the field

// What somebody on the field is doing; each has a clip.
enum class Activity { Idle, Move, Attack, Wince, Die, WarpIn, WarpOut, Rush };

// The events that a clip reports to its fighter.
enum class ClipEvent { BlowLands, AttackEnds, WinceEnds, WarpedIn, WarpedOut };

// How a fighter or a summoned one looks: its skeleton and shadow, the clip that it plays, where it faces, and
// its color. It knows nothing of health or of the field.
class Figure {
public:
    void Attach(Object& body, SkeletonView& skeleton, SpriteView& shadow);
    void Wear(const std::shared_ptr<const SkeletonData>& data);
    void Resize(float size);  // of skeleton and shadow, once

    void Do(Activity activity);     // goes on with what it does already, but an attack begins anew
    void Begin(Activity activity);  // from its start in any case
    void PlayClip(std::string_view name, bool loop);  // without a change of activity
    void Gesture(std::string_view name);              // once, standing; then it idles again
    Activity Doing() const { return activity_; }

    void Face(bool right);
    void FaceTowards(float dx);  // 0 leaves it
    bool FacesRight() const { return right_; }

    void Appear(float growSeconds);  // with nothing left of its last life
    void Flash();
    void Blanch();  // white for an instant, under the blow that fells it
    void SetAlpha(float alpha);
    void SetChilled(bool chilled);
    void Step(float dt);

    SkeletonView& Skeleton() const { return *skeleton_; }

    std::function<void(ClipEvent)> onEvent;
    float attackSpeed = 1;  // of its attack clip

private:
    static constexpr size_t Activities = size_t(Activity::Rush) + 1,
                            Events = size_t(ClipEvent::WarpedOut) + 1;

    void Learn();
    void Scale();
    void Tint();

    Object* body_ = nullptr;
    SkeletonView* skeleton_ = nullptr;
    SpriteView* shadow_ = nullptr;
    std::array<int, Activities> clips_{};  // as its skeleton counts them
    std::array<int, Events> events_{};
    Activity activity_ = Activity::Idle;
    bool right_ = true, chilled_ = false;
    int gesture_ = -1;  // its clip
    float alpha_ = 1;
    Timer growing_, flash_, blanch_;
};
