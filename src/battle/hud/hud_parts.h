#pragma once

#include <string>

#include "engine/scene/object.h"

// Finds the battle's parts in the interface of the game scene. What is missing is told once and replaced by a
// part that nobody sees, so that no fight ends for a label. Without an interface all are of that kind.
class HudParts {
public:
    explicit HudParts(Object& spare);
    Object* Find(const std::string& path) const;  // "battleProgress/time", "skillBar/[2]/icon"
    template <class T>
    T* Get(const std::string& path) const {
        return Of<T>(Find(path));
    }
    template <class T>
    static T* Of(Object* object) {
        T* part = object->Get<T>();
        return part ? part : object->Add<T>();
    }
    static void JumpIn(Object* group, float size);  // shows it, from that size down or up to its own

private:
    Object& spare_;
    bool shown_;  // there is an interface
};
