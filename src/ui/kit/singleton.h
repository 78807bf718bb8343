#pragma once

#include "engine/scene/world.h"

// The base of a component that exists once in the whole game. The first call of Instance creates it, and it
// stays for all scenes.
template <class T>
class Singleton : public Component {
public:
    static T& Instance() {
        if (!instance_) instance_ = World::PersistentRoot()->AddChild("lasting")->template Add<T>();
        return *instance_.Get();
    }

private:
    static inline Ref<T> instance_;
};
