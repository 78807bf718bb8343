#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/draw/drawable.h"
#include "engine/skeleton/skeleton_data.h"

// A figure on the field or in the interface, where one unit of its skeleton is 100 layout points. It plays
// one clip at a time. While its object is active, StepAll advances the clip and delivers its events, even if
// the game runs without a window. The pose is computed only when it is needed, for drawing or for
// BonePosition.
class SkeletonView : public Drawable {
public:
    SkeletonView();
    ~SkeletonView() override;

    void SetData(SkeletonRef data);  // Resets clip and looks. With null nothing is drawn.
    const SkeletonRef& Data() const { return data_; }

    void Play(int clip, bool loop);  // Starts again if the clip is already playing.
    void Play(std::string_view clip, bool loop);
    int Clip() const { return clip_; }  // The latest clip, even after its end, or -1 if there is none.
    void ClearClip();

    float timeScale = 1;
    bool usesRealTime = false;
    // Brightens the figure by adding it to itself in this tint. Alpha is the strength and may exceed 1: an
    // alpha of 4 with a white tint turns the whole figure white.
    Color glow{1, 1, 1, 0};

    // Called for each event of the clip, in order, after the clips of all figures have advanced. A long frame
    // loses no events. If a handler starts another clip or hides the object, the remaining events of the old
    // clip are dropped.
    std::function<void(int event)> onEvent;
    std::function<void(int clip)> onClipEnd;  // Called after the last event of a clip that doesn't loop.

    // A slot shows its sprite if one is set, and otherwise the outfit's part. Only without an outfit does it
    // show the figure's own part. The sprite's pivot is put on the slot's joint. Null removes the sprite.
    void SetSlotSprite(int slot, SpriteRef sprite);
    void SetSlotColor(int slot, const Color& color);
    // Shows the parts of another figure with the same slots, such as "outfit/3" on a "hero". Null removes
    // them.
    void SetOutfit(const SkeletonRef& outfit);
    SkeletonRef Outfit() const;
    SpriteRef SlotSprite(int slot) const;

    // Returns a position in the world, for a figure on the field. Computes the pose.
    Vec2 BonePosition(int bone);

    void Draw(Painter& painter) override;
    void Shown() override;
    void Hidden() override;

    // Advances the clips of all active figures and delivers their events.
    static void StepAll(float gameSeconds, float realSeconds);

private:
    void Advance(float seconds);
    void StopRunning();  // Removes the figure from those that StepAll advances, and drops its events.

    SkeletonRef data_;
    int clip_ = -1;
    float time_ = 0;
    bool loop_ = false, clipEnded_ = false;
    uint32_t nextEvent_ = 0;  // An index into the clip's events.
    uint32_t playCount_ = 0;  // The number of clips started. Events of earlier clips aren't delivered.
    int runningIndex_ = -1;   // An index into the figures that StepAll advances, or -1.
    struct Look;
    std::unique_ptr<Look> look_;  // Null until the looks are changed.
};
