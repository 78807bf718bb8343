#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/geometry.h"

class Component;
class Object;

// What a widget hands to its handler, or what the scene file wrote in parentheses after its name.
using HandlerValue = std::variant<std::monostate, bool, int, float, Vec2, std::string>;
using Handler = std::function<void(const HandlerValue&)>;

// The operations that scene files may name, of all components that were bound.
namespace Handlers {

void Add(Component* component, std::string_view name, Handler handler);

// Finds what a file calls by "TabShop(3)", "Hud.Leave" or several of them separated by ";". If no class is
// named, it searches the object itself, then its parents, then everything. The returned handler does nothing
// once its component is gone. If there is none, it returns null and sets `problem`.
Handler Find(const Object* from, std::string_view text, std::string& problem);

}  // namespace Handlers
