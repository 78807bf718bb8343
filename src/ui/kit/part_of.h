#pragma once

#include <string_view>

#include "engine/scene/object.h"

// The part of that name right below an object, for what is looked up while playing. Where a screen file
// misses it, that is told once and a hidden one stands in.
Object& PartOf(Object& object, std::string_view name);

template <class T>
T& PartOf(Object& object, std::string_view name) {
    Object& part = PartOf(object, name);
    T* found = part.Get<T>();
    return found ? *found : *part.Add<T>();
}
