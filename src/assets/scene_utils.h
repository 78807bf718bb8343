#pragma once

#include <algorithm>
#include <typeinfo>

#include "engine/base/log.h"
#include "engine/scene/world.h"

// Finds the one component of its class in the scene when it is first asked for, and remembers it.
template <class T>
class Singleton : public Component {
public:
    // Null, and an error in the log, where the scene has none.
    static T* Instance() {
        if (IsNull()) {
            std::string_view name = typeid(T).name();  // its length and the name
            name.remove_prefix(std::min(name.find_first_not_of("0123456789"), name.size()));
            Log::Error("null instance : {}", name);
        }
        return instance.Get();
    }
    static bool IsNull() {
        if (!instance) instance = World::First<T>();
        return !instance;
    }
    static void RemoveInstance() { instance = {}; }

private:
    static inline Ref<T> instance;
};

// Keeps its object unmirrored below a mirrored parent.
class NotLinkedLocalScale : public Component {
public:
    void Shown() override;
    void MoveTo(const Object& place) { object->SetWorldPosition(place.WorldPosition()); }
};
