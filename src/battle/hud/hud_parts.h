#pragma once

#include <string>

#include "engine/scene/object.h"

// Finds the battle's labels, pictures and buttons in the interface of the game scene. A missing one is
// reported and replaced by an invisible stand-in, so that the fight can go on. Without an interface all are
// stand-ins.
class HudParts {
public:
    explicit HudParts(Object& standInParent);
    Object* Find(const std::string& path) const;  // "battleProgress/time", "skillBar/[2]/icon"
    template <class T>
    T* Get(const std::string& path) const {
        return GetOrAdd<T>(Find(path));
    }
    template <class T>
    static T* GetOrAdd(Object* object) {
        T* component = object->Get<T>();
        return component ? component : object->Add<T>();
    }
    static void PopIn(Object* group);  // Shows a group, which grows to its usual size.

private:
    Object& standInParent_;
    bool hasInterface_;
};
