/*
 * Advances the clips of active figures, delivers their events and draws the figures slot by slot.
 * StepAll works in two passes: the first moves the running clips forward and merely queues events,
 * the second calls the handlers, so no handler runs while the list of figures is being walked.
 * Shown and StopRunning maintain that list. Draw and BonePosition derive the pose from clip and
 * time into one shared object, whose contents hold only until the next Compute. List, queue and
 * pose are shared by all figures without locking, so calls must come from one thread.
 */
#include "engine/skeleton/skeleton_view.h"

#include <array>

#include "engine/skeleton/part_sheet.h"
#include "engine/skeleton/skeleton_pose.h"

// The slot list stays empty until a sprite or colour is set, and then has an entry for each slot.
// SetData discards the whole object, because its indices belong to the old data.
struct SkeletonView::Look {
    struct Slot {
        Color color;
        SpriteRef sprite;
    };
    std::vector<Slot> slots;
    SkeletonRef outfit;
    // Indices of the outfit's parts, or -1. The first list has the replacement of each part of the figure,
    // the second has a part for each slot, which is shown while the figure itself has none there.
    std::vector<int> outfitParts, outfitSlotParts;
};

namespace {

// The play count is copied when the event is queued. If the figure's own count differs at
// delivery, Play or ClearClip was called in between and the event is stale.
struct QueuedEvent {
    SkeletonView* view;  // Null if it was hidden or destroyed in the meantime.
    uint32_t playCount;
    int event, endedClip;  // One of them is -1.
};

// The order has no meaning and changes on removal. Each figure keeps its position here in
// runningIndex_.
std::vector<SkeletonView*> runningViews;
std::vector<QueuedEvent> queuedEvents;
SkeletonPose pose;

// Collects a figure's triangles and draws them together, until the texture or the blending changes.
class FigureBatch {
public:
    explicit FigureBatch(Painter& painter) : painter_(painter) {}
    ~FigureBatch() { Flush(); }

    // Quads are drawn in the order in which they are added, since later parts must cover earlier
    // ones. That is why a change of texture causes a flush instead of sorting. Only a raw pointer
    // to the texture is kept, so the texture must live until the next flush.
    void Add(const Sprite& sprite, const Matrix& transform, const Color& tint, Blend blend = Blend::Normal) {
        if (!sprite.texture || tint.a <= 0) return;
        if (sprite.texture.get() != texture_ || blend != blend_ || count_ == MaxQuads) Flush();
        texture_ = sprite.texture.get();
        blend_ = blend;
        const Rect area = sprite.Area();
        // With Vertex::Make, drawing the figures of a full field would be a third slower.
        const auto toByte = [](float value) { return uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
        // Channels above 1 saturate at 255, and 0.5 becomes 128. All corners share this colour, so
        // addVertex replaces only the position and texture coordinates.
        Vertex vertex{0, 0, toByte(tint.r), toByte(tint.g), toByte(tint.b), toByte(tint.a), 0, 0};
        Vertex* out = &vertices_[count_++ * 4];
        const auto addVertex = [&](float x, float y, float u, float v) {
            const Vec2 point = transform * Vec2{x, y};
            vertex.x = point.x;
            vertex.y = point.y;
            vertex.u = u;
            vertex.v = v;
            *out++ = vertex;
        };
        // The corners go round the rectangle from the top left, which the index pattern relies on.
        // v0 belongs to the top edge.
        addVertex(area.x, area.Top(), sprite.u0, sprite.v0);
        addVertex(area.Right(), area.Top(), sprite.u1, sprite.v0);
        addVertex(area.Right(), area.y, sprite.u1, sprite.v1);
        addVertex(area.x, area.y, sprite.u0, sprite.v1);
    }

private:
    static constexpr size_t MaxQuads = 64;
    // Two triangles per quad, sharing the diagonal from corner 0 to corner 2. The second quad,
    // with i from 6 to 11, gets 4, 5, 6, 4, 6, 7.
    static constexpr std::array<uint16_t, MaxQuads * 6> Indices = [] {
        std::array<uint16_t, MaxQuads * 6> made{};
        for (size_t i = 0; i < made.size(); ++i) {
            constexpr uint16_t corners[] = {0, 1, 2, 0, 2, 3};
            made[i] = uint16_t(i / 6 * 4 + corners[i % 6]);
        }
        return made;
    }();

    // The texture is still null before the first quad, so it may be dereferenced only when
    // something has been collected.
    void Flush() {
        if (count_ > 0)
            painter_.DrawTriangles(*texture_, {vertices_, count_ * 4}, {Indices.data(), count_ * 6}, blend_);
        count_ = 0;
    }

    Painter& painter_;
    const Texture* texture_ = nullptr;
    Blend blend_ = Blend::Normal;
    size_t count_ = 0;
    Vertex vertices_[MaxQuads * 4];
};

}  // namespace

SkeletonView::SkeletonView() = default;

SkeletonView::~SkeletonView() {
    StopRunning();
}

void SkeletonView::SetData(SkeletonRef data) {
    // Raises the play count too, so that queued events with indices into the old data are dropped.
    ClearClip();
    look_.reset();
    data_ = std::move(data);
}

void SkeletonView::Play(int clip, bool loop) {
    ++playCount_;
    // The cast turns -1 into a huge number, so one comparison rejects negative and too large
    // indices. An invalid clip still stops the current one.
    clip_ = data_ && size_t(clip) < data_->Get().clips.size() ? clip : -1;
    time_ = 0;
    nextEvent_ = 0;
    loop_ = loop;
    clipEnded_ = false;
}

void SkeletonView::Play(std::string_view clip, bool loop) {
    Play(data_ ? data_->FindClip(clip) : -1, loop);
}

void SkeletonView::ClearClip() {
    Play(-1, false);
}

// Needs a valid clip_, which StepAll checks first.
void SkeletonView::Advance(float seconds) {
    const ::Clip& clip = data_->Get().clips[size_t(clip_)];
    time_ += seconds;
    // Without events there is nothing to collect on the way, so fmod skips all complete rounds at
    // once: with a duration of 1, a time of 3.2 becomes 0.2.
    if (clip.events.empty() && loop_) {
        if (time_ >= clip.duration) time_ = std::fmod(time_, clip.duration);
        return;
    }
    // Each turn handles one round of the clip. With a duration of 1 and an event at 0.5, a step of
    // 1.3 from 0.4 gives 1.7: the event is queued, the time becomes 0.7, and the event is queued
    // again. The events must be sorted by time, as the inner loop stops at the first later one.
    for (;;) {
        for (; nextEvent_ < clip.events.size() && clip.events[nextEvent_].time <= time_; ++nextEvent_)
            queuedEvents.push_back({this, playCount_, clip.events[nextEvent_].eventIndex, -1});
        if (time_ < clip.duration) return;
        if (!loop_) break;
        time_ -= clip.duration;
        nextEvent_ = 0;
    }
    // Holds the final pose. The end is queued after the clip's last events, which puts onClipEnd
    // behind them.
    time_ = clip.duration;
    clipEnded_ = true;
    queuedEvents.push_back({this, playCount_, -1, clip_});
}

void SkeletonView::StepAll(float gameSeconds, float realSeconds) {
    queuedEvents.clear();
    for (SkeletonView* view : runningViews) {
        if (view->clip_ < 0 || view->clipEnded_) continue;
        const float seconds = (view->usesRealTime ? realSeconds : gameSeconds) * view->timeScale;
        // A time scale of 0 pauses the figure, and a negative one doesn't play backwards.
        if (seconds > 0) view->Advance(seconds);
    }
    // Handlers may hide or destroy any figure, which sets its events' `view` to null.
    for (size_t i = 0; i < queuedEvents.size(); ++i) {
        const QueuedEvent next = queuedEvents[i];
        if (!next.view || next.view->playCount_ != next.playCount) continue;
        // One of the two indices is -1. After onEvent, which may have destroyed the figure, the
        // next condition therefore fails before it touches `view`.
        if (next.event >= 0 && next.view->onEvent) next.view->onEvent(next.event);
        if (next.endedClip >= 0 && next.view->onClipEnd) next.view->onClipEnd(next.endedClip);
    }
    queuedEvents.clear();
}

void SkeletonView::Shown() {
    if (runningIndex_ >= 0) return;
    runningIndex_ = int(runningViews.size());
    runningViews.push_back(this);
}

void SkeletonView::Hidden() {
    StopRunning();
}

void SkeletonView::StopRunning() {
    if (runningIndex_ < 0) return;
    // Fills the gap with the last figure instead of moving all others: removing A from A, B, C
    // leaves C, B. If this figure is itself the last, the next line writes its own index, so the
    // reset to -1 must come afterwards.
    runningViews[size_t(runningIndex_)] = runningViews.back();
    runningViews[size_t(runningIndex_)]->runningIndex_ = runningIndex_;
    runningViews.pop_back();
    runningIndex_ = -1;
    for (QueuedEvent& event : queuedEvents)
        if (event.view == this) event.view = nullptr;
}

void SkeletonView::SetSlotSprite(int slot, SpriteRef sprite) {
    if (!data_ || size_t(slot) >= data_->Get().slots.size()) return;
    if (!look_) look_ = std::make_unique<Look>();
    look_->slots.resize(data_->Get().slots.size());
    look_->slots[size_t(slot)].sprite = std::move(sprite);
}

void SkeletonView::SetSlotColor(int slot, const Color& color) {
    if (!data_ || size_t(slot) >= data_->Get().slots.size()) return;
    if (!look_) look_ = std::make_unique<Look>();
    look_->slots.resize(data_->Get().slots.size());
    look_->slots[size_t(slot)].color = color;
}

// Matches slots and parts by name once, so that Draw needs only index lookups. The data must be
// set before the outfit.
void SkeletonView::SetOutfit(const SkeletonRef& outfit) {
    if (!look_) look_ = std::make_unique<Look>();
    look_->outfit = outfit;
    look_->outfitParts.clear();
    look_->outfitSlotParts.clear();
    if (!outfit || !data_) return;
    const SkeletonData::Data& outfitData = outfit->Get();
    for (const auto& slot : data_->Get().slots) {
        const int outfitSlot = IndexOf(outfitData.slots, slot.name);
        look_->outfitSlotParts.push_back(outfitSlot < 0 ? -1 : outfitData.slots[size_t(outfitSlot)].part);
    }
    for (size_t i = 0; i < data_->Get().parts.size(); ++i) {
        const auto& part = data_->Get().parts[i];
        const auto& slot = data_->Get().slots[size_t(part.slot)];
        const int outfitSlot = IndexOf(outfitData.slots, slot.name);
        // The part of the set-up pose is replaced by the outfit's set-up part, whatever its name.
        // Other parts need one of the same name in the outfit's slot, or they map to -1.
        const bool isSetupPart = slot.part == int(i);
        look_->outfitParts.push_back(isSetupPart      ? look_->outfitSlotParts[size_t(part.slot)]
                                     : outfitSlot < 0 ? -1
                                                      : outfitData.FindPart(outfitSlot, part.name));
    }
}

SkeletonRef SkeletonView::Outfit() const {
    return look_ ? look_->outfit : nullptr;
}

SpriteRef SkeletonView::SlotSprite(int slot) const {
    return look_ && size_t(slot) < look_->slots.size() ? look_->slots[size_t(slot)].sprite : nullptr;
}

Vec2 SkeletonView::BonePosition(int bone) {
    if (!data_ || size_t(bone) >= data_->Get().bones.size()) return object->WorldPosition().XY();
    pose.Compute(data_->Get(), clip_, time_);
    // Takes the bone's origin in the object's own units, without the factor that Draw derives from
    // the point size.
    return object->WorldMatrix() * Vec2{pose.bones[size_t(bone)].tx, pose.bones[size_t(bone)].ty};
}

void SkeletonView::Draw(Painter& painter) {
    if (!data_ || color.a <= 0) return;
    const SkeletonData::Data& data = data_->Get();
    pose.Compute(data, clip_, time_);
    const float unit = painter.PointSize() * 100;  // A figure's unit is 100 layout points.
    // The scale is on the right, so it applies before the object's matrix. A point size of 0.01
    // gives a factor of 1.
    const Matrix world = object->WorldMatrix() * Matrix{unit, 0, 0, unit, 0, 0};
    FigureBatch batch(painter);
    for (size_t i = 0; i < data.slots.size(); ++i) {
        Color tint = pose.tints[i] * color;
        int index = pose.parts[i];
        const SkeletonData::Data::Part* part = index < 0 ? nullptr : &data.parts[size_t(index)];
        const Sprite* sprite = nullptr;
        if (look_) {
            if (look_->outfit) {
                const int outfitPart =
                    index < 0 ? look_->outfitSlotParts[i] : look_->outfitParts[size_t(index)];
                // A missing counterpart empties the slot rather than leaving the figure's own part
                // visible.
                part = outfitPart < 0 ? nullptr : &look_->outfit->Get().parts[size_t(outfitPart)];
            }
            if (i < look_->slots.size()) {
                tint = tint * look_->slots[i].color;
                sprite = look_->slots[i].sprite.get();
            }
        }
        if (!part && !sprite) continue;
        if (!sprite) sprite = &PartSheet::GetSprite(part->sheetIndex);
        // A sprite set over a part takes over that part's placement. In an empty slot it is only
        // scaled from points to units, at the bone's origin.
        const Matrix toBone =
            part ? part->toBone : Matrix{data.unitsPerPoint, 0, 0, data.unitsPerPoint, 0, 0};
        const Matrix transform = world * pose.bones[size_t(data.slots[i].bone)] * toBone;
        // With an opaque tint and a glow alpha of 2.5, the loop below adds the sprite with alphas
        // 2.5, 1.5 and 0.5, the first two being clamped to 1.
        batch.Add(*sprite, transform, tint);
        // Adds the glow right after each part, so that parts behind it don't shine through. An alpha above 1
        // adds it several times.
        for (float strength = glow.a; strength > 0; --strength)
            batch.Add(*sprite, transform, tint * glow.WithAlpha(strength), Blend::Add);
    }
}
