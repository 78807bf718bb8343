#pragma once

#include <string_view>

#include "engine/scene/object.h"

// Returns the direct child of that name, for parts that are looked up while playing. If the screen file lacks
// it, that is logged once, and a hidden object takes its place.
Object& PartOf(Object& object, std::string_view name);

template <class T>
T& PartOf(Object& object, std::string_view name) {
    Object& part = PartOf(object, name);
    T* found = part.Get<T>();
    return found ? *found : *part.Add<T>();
}
