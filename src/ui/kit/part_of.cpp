/*
 * Finds a direct child or adds an inactive one under that name, which the next lookup then finds
 * without an error.
 */
#include "ui/kit/part_of.h"

#include "engine/base/log.h"

Object& PartOf(Object& object, std::string_view name) {
    if (Object* part = object.Child(name)) return *part;
    Log::Error("{}/{}: no such child", object.Path(), name);
    Object* part = object.AddChild(std::string(name));
    part->SetActive(false);
    return *part;
}
