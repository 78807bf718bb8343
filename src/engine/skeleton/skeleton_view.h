#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/draw/drawable.h"
#include "engine/skeleton/skeleton_data.h"

// A figure on the field or in the interface, where its unit is 100 layout points. Its clip's clock and events
// always run while it is shown, with or without a window, in the frame's skeleton step; its pose is computed
// only when it is drawn. One clip plays at a time.
class SkeletonView : public Drawable {
public:
    SkeletonView();
    ~SkeletonView() override;

    void SetData(SkeletonRef data);  // undressed; null is allowed: nothing plays and nothing is drawn
    const SkeletonRef& Data() const { return data_; }

    void Play(int clip, bool loop);  // at once, from its start, also when it plays already
    void Play(std::string_view clip, bool loop);
    int Clip() const { return clip_; }  // -1 when none
    float ClipTime() const { return time_; }
    bool ClipOver() const;  // a clip that doesn't loop has reached its end
    void ClearClip();
    void SetupPose();  // no clip, no skin and no overrides of slots; the outfit stays

    float timeScale = 1;
    bool unscaled = false;   // runs on real time
    Color glow{1, 1, 1, 0};  // how much of its own colors is added to it; several times make it white

    // Events of the clip in the order of their times, none lost on a long frame. They are delivered when the
    // clocks of all figures have moved. A handler may play another clip or hide the object: the events that
    // were due before are still delivered only if they belong to the same playing.
    std::function<void(int event)> onEvent;
    std::function<void(int clip)> onClipEnd;  // of a clip that doesn't loop, after its events

    // Looks. What a slot shows is its own sprite, else the skin's part, else the outfit's, else its own.
    void SetSkin(int skin);                          // fills slots with other parts
    void SetSlotSprite(int slot, SpriteRef sprite);  // its pivot lies on the slot's joint; none: takes it off
    void SetSlotColor(int slot, const Color& color);
    // The parts of another figure with the same slots, such as "outfit/3" on a "hero". None: its own.
    void SetOutfit(const SkeletonRef& outfit);
    SkeletonRef Outfit() const;
    SpriteRef SlotSprite(int slot) const;

    Vec2 BonePosition(int bone);  // of a figure in the world; computes the pose

    void Draw(Painter& painter) override;
    void Shown() override;
    void Hidden() override;

    static void StepAll(float gameSeconds, float realSeconds);  // clocks and events of every visible figure

private:
    void Advance(float seconds);
    void Drop();  // out of the frame's list, with the events that it still has to hear

    SkeletonRef data_;
    int clip_ = -1;
    float time_ = 0;
    bool loop_ = false, over_ = false;
    uint32_t nextEvent_ = 0;  // of the clip
    uint32_t playing_ = 0;    // counts clips started, so that old events aren't delivered to a new clip
    int index_ = -1;          // among the running ones
    struct Look;
    std::unique_ptr<Look> look_;  // only of figures that were dressed
};
