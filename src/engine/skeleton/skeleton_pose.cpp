/*
 * Computes where the bones of a figure are, and what its slots show, at one time of a clip.
 * Compute starts from the set-up pose, lets each track of the clip change it with the result of
 * ValueAt, and then chains the bones' local transforms into matrices. ValueAt finds the two keys
 * around the time and blends them with ApplyEase.
 */
#include "engine/skeleton/skeleton_pose.h"

namespace {

// Maps 0 to 0 and 1 to 1. Back overshoots on the way: 0.5 gives 1.0875. Bounce reaches 1 at 0.5,
// then dips to 0.8 at 0.65 and to 0.94 at 0.9.
float ApplyEase(KeyEase ease, float fraction) {
    switch (ease) {
        case KeyEase::Linear: return fraction;
        case KeyEase::Smooth: return fraction * fraction * (3 - 2 * fraction);
        case KeyEase::In: return fraction * fraction;
        case KeyEase::Out: return fraction * (2 - fraction);
        case KeyEase::Back: {
            const float beforeEnd = fraction - 1;
            return 1 + beforeEnd * beforeEnd * (2.7f * beforeEnd + 1.7f);
        }
        case KeyEase::Bounce: {
            if (fraction < 0.5f) return 4 * fraction * fraction;
            const float bounce = fraction < 0.8f ? (fraction - 0.65f) / 0.15f : (fraction - 0.9f) / 0.1f;
            return 1 - (fraction < 0.8f ? 0.2f : 0.06f) * (1 - bounce * bounce);
        }
        case KeyEase::Hold: return fraction < 1 ? 0.f : 1.f;
    }
    return fraction;
}

// Needs at least one key, sorted by time. Of several keys with the same time, the last one counts.
std::array<float, 4> ValueAt(const Key* keys, const Track& track, float clipDuration, float time) {
    const Key* end = keys + track.keyCount;
    const Key* next = keys;
    while (next != end && next->time <= time) ++next;
    const Key* previous = next == keys ? end - 1 : next - 1;
    if (next == end || next == keys) {
        if (!track.wraps) return next == end ? previous->value : next->value;
        next = keys;
    }
    // Across the end of the clip both differences can be negative. With a length of 1, keys at
    // 0.25 and 0.75 and time 0.1, elapsed is -0.65 + 1 = 0.35 and duration is -0.5 + 1 = 0.5.
    float elapsed = time - previous->time, duration = next->time - previous->time;
    if (elapsed < 0) elapsed += clipDuration;
    if (duration <= 0) duration += clipDuration;
    const float fraction = ApplyEase(next->ease, elapsed / duration);
    std::array<float, 4> value;
    for (size_t i = 0; i < value.size(); ++i) value[i] = Lerp(previous->value[i], next->value[i], fraction);
    return value;
}

}  // namespace

void SkeletonPose::Compute(const SkeletonData::Data& data, int clip, float time) {
    locals_.resize(data.bones.size());
    bones.resize(data.bones.size());
    tints.resize(data.slots.size());
    parts.resize(data.slots.size());
    // Everything is reset first, because the object may still hold the pose of another figure.
    for (size_t i = 0; i < data.bones.size(); ++i)
        locals_[i] = {data.bones[i].position, data.bones[i].scale, data.bones[i].degrees};
    for (size_t i = 0; i < data.slots.size(); ++i) {
        tints[i] = data.slots[i].color;
        parts[i] = data.slots[i].part;
    }

    if (clip >= 0) {
        const Clip& playing = data.clips[size_t(clip)];
        // Several tracks can change the same bone. Their turns and moves add up, so a wave can run
        // on top of the poses.
        for (const Track& track : playing.tracks) {
            const auto value = ValueAt(&data.keys[track.firstKey], track, playing.duration, time);
            switch (track.channel) {
                case TrackChannel::Turn: locals_[track.target].degrees += value[0]; break;
                case TrackChannel::Move: locals_[track.target].position += {value[0], value[1]}; break;
                case TrackChannel::Scale:
                    locals_[track.target].scale = locals_[track.target].scale * Vec2{value[0], value[1]};
                    break;
                case TrackChannel::Tint:
                    tints[track.target] = tints[track.target] * Color{value[0], value[1], value[2], value[3]};
                    break;
                case TrackChannel::Show: parts[track.target] = int(value[0]); break;
            }
        }
    }

    // One pass is enough: a parent has a smaller index, so its matrix is already finished.
    for (size_t i = 0; i < bones.size(); ++i) {
        const LocalPose& local = locals_[i];
        const Matrix toParent = Matrix::MakeTransform(local.position, local.degrees, local.scale);
        const int parent = data.bones[i].parent;
        bones[i] = parent < 0 ? toParent : bones[size_t(parent)] * toParent;
    }
}
