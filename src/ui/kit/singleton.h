#pragma once

#include "engine/scene/world.h"

inline constexpr const char* SingletonName = "lasting";

// The game begins anew: whichever is asked for next is a new one.
inline void EndSingletons() {
    while (Object* lasting = World::Persistent()->Child(SingletonName)) lasting->Destroy();
}

// The base of a component that exists once for the whole run. It is made when it is first asked for, and
// outlives every scene.
template <class T>
class Singleton : public Component {
public:
    static T& Instance() {
        if (!instance_) instance_ = World::Persistent()->AddChild(SingletonName)->template Add<T>();
        return *instance_.Get();
    }

private:
    static inline Ref<T> instance_;
};
