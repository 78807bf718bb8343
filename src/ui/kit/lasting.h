#pragma once

#include "engine/scene/world.h"

inline constexpr const char* LastingName = "lasting";

// The game begins anew: whichever is asked for next is a new one.
inline void EndLasting() {
    while (Object* lasting = World::Persistent()->Child(LastingName)) lasting->Destroy();
}

// For a component of which there is one for the whole run. It is made when it is first asked for, and
// outlives every scene.
template <class T>
class Lasting : public Component {
public:
    static T& Instance() {
        if (!instance_) instance_ = World::Persistent()->AddChild(LastingName)->template Add<T>();
        return *instance_.Get();
    }

private:
    static inline Ref<T> instance_;
};
