#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/skeleton/skeleton_data.h"

// How a value changes from the previous key to the key that has this ease.
enum class KeyEase : uint8_t { Linear, Smooth, In, Out, Back, Bounce, Hold };

// What a track changes. Turn and Move are added to the set-up pose, Scale and Tint multiply it, and Show
// replaces the part of a slot.
enum class TrackChannel : uint8_t { Turn, Move, Scale, Tint, Show };

struct Key {
    float time = 0;
    KeyEase ease = KeyEase::Smooth;
    std::array<float, 4> value{};  // Degrees, x and y, a color or the index of a part.
};

// The keys of one channel of a bone or slot. They are a range of Data::keys.
struct Track {
    TrackChannel channel = TrackChannel::Turn;
    bool wraps = false;   // After the last key, the value moves on to the first one.
    uint16_t target = 0;  // The bone or slot that the track changes.
    uint32_t firstKey = 0, keyCount = 0;
};

struct Clip {
    std::string name;
    float duration = 0;
    std::vector<Track> tracks;
    struct Event {
        float time;
        int eventIndex;
    };
    std::vector<Event> events;  // Sorted by time.
};

struct SkeletonData::Data {
    struct Bone {
        std::string name;
        int parent = -1;  // The parent's index is always smaller.
        Vec2 position;
        float degrees = 0;
        Vec2 scale{1, 1};
    };
    // A drawing that a slot can show.
    struct Part {
        std::string name;
        int slot = -1;
        int sheetIndex = -1;  // The part's index in PartSheet.
        Matrix toBone;        // Maps the drawing's points to the bone's space.
    };
    struct Slot {
        std::string name;
        int bone = 0;
        Color color;
        int part = -1;  // The part that the set-up pose shows.
    };

    float unitsPerPoint = 0.01f;
    std::vector<Bone> bones;
    std::vector<Slot> slots;  // Sorted from back to front.
    std::vector<Part> parts;
    std::vector<Clip> clips;
    std::vector<Key> keys;
    std::vector<std::string> events;

    int FindPart(int slot, std::string_view name) const;
};

// Returns the index of the element with this name, or -1.
template <class T>
int IndexOf(const std::vector<T>& elements, std::string_view name) {
    for (size_t i = 0; i < elements.size(); ++i)
        if (elements[i].name == name) return int(i);
    return -1;
}
