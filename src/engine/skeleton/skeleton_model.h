#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/skeleton/skeleton_data.h"

// How a value travels to a key from the one before.
enum class KeyEase : uint8_t { Linear, Smooth, In, Out, Back, Bounce, Hold };

// What a track changes. Turns and moves are added to the set-up pose, scales and tints multiplied with it.
enum class TrackChannel : uint8_t { Turn, Move, Scale, Tint, Show };

struct Key {
    float time = 0;
    KeyEase ease = KeyEase::Smooth;
    std::array<float, 4> value{};
};

// The keys of one bone's or slot's channel: a stretch of Data::keys.
struct Track {
    TrackChannel channel = TrackChannel::Turn;
    bool wraps = false;  // before its first key it comes from its last
    uint16_t target = 0;
    uint32_t firstKey = 0, keyCount = 0;
};

struct Clip {
    std::string name;
    float length = 0;
    std::vector<Track> tracks;
    struct Event {
        float time;
        int event;
    };
    std::vector<Event> events;  // by time
};

struct SkeletonData::Data {
    struct Bone {
        std::string name;
        int parent = -1;  // always an earlier one
        Vec2 at;
        float turn = 0;
        Vec2 scale{1, 1};
    };
    // A drawing that a slot can show.
    struct Part {
        std::string name;
        int slot = -1;
        int picture = -1;  // of the part sheet
        Matrix place;      // from the drawing's points to the bone
    };
    struct Slot {
        std::string name;
        int bone = 0;
        Color color;
        int part = -1;  // in the set-up pose
    };
    struct Skin {
        std::string name;
        std::vector<int> parts;  // one a slot; -1: as without the skin
    };

    float unit = 0.01f;  // of one point of the drawings
    std::vector<Bone> bones;
    std::vector<Slot> slots;  // from back to front
    std::vector<Part> parts;
    std::vector<Skin> skins;
    std::vector<Clip> clips;
    std::vector<Key> keys;
    std::vector<std::string> events;

    int FindPart(int slot, std::string_view name) const;
};

// The index of the element of that name, or -1.
template <class T>
int IndexOf(const std::vector<T>& all, std::string_view name) {
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i].name == name) return int(i);
    return -1;
}
