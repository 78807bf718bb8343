#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/geometry.h"

class Component;
class Object;

// The value that a widget passes to its handler, or the one in parentheses after the handler's name in a
// scene file.
using HandlerValue = std::variant<std::monostate, bool, int, float, Vec2, std::string>;
using Handler = std::function<void(const HandlerValue&)>;

// The handlers of all bound components, by the names that scene files use.
namespace Handlers {

void Add(Component* component, std::string_view name, Handler handler);

// Finds the handler that a file names, such as "TapSlot(3)", "Hud.Leave" or several of them separated by ";".
// It searches the object itself, then its parents, then all objects. The returned handler does nothing once
// its component is gone. If there is no such handler, Find returns null and sets `problem`.
Handler Find(const Object* from, std::string_view text, std::string& problem);

}  // namespace Handlers
