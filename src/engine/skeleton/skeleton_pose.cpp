#include "engine/skeleton/skeleton_pose.h"

namespace {

float Eased(KeyEase ease, float t) {
    switch (ease) {
        case KeyEase::Linear: return t;
        case KeyEase::Smooth: return t * t * (3 - 2 * t);
        case KeyEase::In: return t * t;
        case KeyEase::Out: return t * (2 - t);
        case KeyEase::Back: {
            const float left = t - 1;
            return 1 + left * left * (2.7f * left + 1.7f);
        }
        case KeyEase::Bounce: {
            if (t < 0.5f) return 4 * t * t;
            const float hop = t < 0.8f ? (t - 0.65f) / 0.15f : (t - 0.9f) / 0.1f;
            return 1 - (t < 0.8f ? 0.2f : 0.06f) * (1 - hop * hop);
        }
        case KeyEase::Hold: return t < 1 ? 0.f : 1.f;
    }
    return t;
}

std::array<float, 4> Value(const Key* keys, const Track& track, float length, float time) {
    const Key* end = keys + track.keyCount;
    const Key* next = keys;
    while (next != end && next->time <= time) ++next;
    const Key* last = next == keys ? end - 1 : next - 1;
    if (next == end || next == keys) {
        if (!track.wraps) return next == end ? last->value : next->value;
        next = keys;
    }
    float gone = time - last->time, span = next->time - last->time;
    if (gone < 0) gone += length;
    if (span <= 0) span += length;
    const float t = Eased(next->ease, gone / span);
    std::array<float, 4> value;
    for (size_t i = 0; i < value.size(); ++i) value[i] = Lerp(last->value[i], next->value[i], t);
    return value;
}

}  // namespace

void SkeletonPose::Compute(const SkeletonData::Data& data, int clip, float time) {
    locals_.resize(data.bones.size());
    bones.resize(data.bones.size());
    tints.resize(data.slots.size());
    parts.resize(data.slots.size());
    for (size_t i = 0; i < data.bones.size(); ++i)
        locals_[i] = {data.bones[i].at, data.bones[i].scale, data.bones[i].turn};
    for (size_t i = 0; i < data.slots.size(); ++i) {
        tints[i] = data.slots[i].color;
        parts[i] = data.slots[i].part;
    }

    if (clip >= 0) {
        const Clip& playing = data.clips[size_t(clip)];
        for (const Track& track : playing.tracks) {
            const auto value = Value(&data.keys[track.firstKey], track, playing.length, time);
            switch (track.channel) {
                case TrackChannel::Turn: locals_[track.target].turn += value[0]; break;
                case TrackChannel::Move: locals_[track.target].at += {value[0], value[1]}; break;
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

    for (size_t i = 0; i < bones.size(); ++i) {
        const Local& local = locals_[i];
        const Matrix place = Matrix::Place(local.at, local.turn, local.scale);
        const int parent = data.bones[i].parent;
        bones[i] = parent < 0 ? place : bones[size_t(parent)] * place;
    }
}
