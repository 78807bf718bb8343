#pragma once

#include <string_view>

#include "engine/scene/object.h"

// Returns the direct child with this name, for parts that are looked up while playing. If there is none, it
// reports that once, and adds and returns a hidden object.
Object& PartOf(Object& object, std::string_view name);

template <class T>
T& PartOf(Object& object, std::string_view name) {
    Object& part = PartOf(object, name);
    T* found = part.Get<T>();
    return found ? *found : *part.Add<T>();
}
