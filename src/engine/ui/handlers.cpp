/*
 * Keeps one process-wide table of handlers by name and turns the text of a scene file into a
 * callable function. Add files a component's handler under its name together with the component's
 * class. Find splits the text at semicolons, and FindOne takes each piece apart, picks the closest
 * matching entry and binds the argument, if there is one. The functions returned hold their own
 * copies, so they don't depend on the table staying as it is.
 */
#include "engine/ui/handlers.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/base/text.h"
#include "engine/scene/object.h"

namespace {

struct RegisteredHandler {
    Ref<Component> component;
    std::string type;  // Name of the component's class.
    Handler handler;
};

std::unordered_map<std::string, std::vector<RegisteredHandler>>& RegisteredHandlers() {
    static std::unordered_map<std::string, std::vector<RegisteredHandler>> all;
    return all;
}

// Uses the dynamic type, so the component must be fully constructed. Only the part after the last
// colon stays: "game::Hud" becomes "Hud". If demangling fails, the name is empty and the entry is
// found only by texts without a class.
std::string ClassName(const Component& component) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(component).name(), nullptr, nullptr, &status), std::free);
    const std::string_view full = name ? name.get() : "";
    const size_t colon = full.rfind(':');
    return std::string(colon == full.npos ? full : full.substr(colon + 1));
}

// Prefers a handler on the object itself, then the nearest one above it, then any other.
const RegisteredHandler* FindNearest(const Object* from, std::string_view type, const std::string& name) {
    const auto found = RegisteredHandlers().find(name);
    if (found == RegisteredHandlers().end()) return nullptr;
    const RegisteredHandler* anywhere = nullptr;
    const RegisteredHandler* above = nullptr;
    int nearest = 0;
    // Goes from the newest entry to the oldest. The newest one on the object itself wins at once,
    // and at equal distance above it the newer one stays. `anywhere` is overwritten each time and
    // so ends as the oldest match.
    for (auto entry = found->second.rbegin(); entry != found->second.rend(); ++entry) {
        if (!entry->component || (!type.empty() && entry->type != type)) continue;
        const Object* owner = entry->component->object;
        if (owner == from) return &*entry;
        anywhere = &*entry;
        int distance = 1;
        for (const Object* object = from->Parent(); object; object = object->Parent(), ++distance)
            if (object == owner && (!above || distance < nearest)) above = &*entry, nearest = distance;
    }
    return above ? above : anywhere;
}

// Parses the value in parentheses: true, 3, 0.5, "1 0" as a direction, or a text.
HandlerValue ParseArgument(std::string_view text) {
    text = Text::Trim(text);
    if (text == "true" || text == "false") return text == "true";
    int whole = 0;
    // Whole numbers are tried before fractions, so "3" arrives as an int and not as a float.
    if (Text::ToInt(text, whole)) return whole;
    float number = 0, second = 0;
    if (Text::ToFloat(text, number)) return number;
    const size_t blank = text.find(' ');
    if (blank != text.npos && Text::ToFloat(text.substr(0, blank), number) &&
        Text::ToFloat(Text::Trim(text.substr(blank)), second))
        return Vec2{number, second};
    return std::string(text);
}

Handler FindOne(const Object* from, std::string_view text, std::string& problem) {
    text = Text::Trim(text);
    const size_t open = text.find('(');
    // The argument is cut off before the search for the dot, so the dot in "Set(0.5)" doesn't
    // separate a class from a name.
    const std::string_view full = Text::Trim(text.substr(0, open));
    const size_t dot = full.rfind('.');
    const std::string_view type = dot == full.npos ? "" : full.substr(0, dot);
    const std::string name(dot == full.npos ? full : full.substr(dot + 1));
    if (name.empty() || (open != text.npos && text.back() != ')')) {
        problem = "\"" + std::string(text) + "\" isn't a handler";
        return nullptr;
    }
    const RegisteredHandler* registered = FindNearest(from, type, name);
    if (!registered) {
        problem = "no handler " + std::string(full);
        return nullptr;
    }
    // For "TapSlot(3)", `open` is 7 and the size 10, which leaves 10 - 7 - 2 = 1 character, the
    // "3".
    const std::string_view inside =
        open == text.npos ? "" : Text::Trim(text.substr(open + 1, text.size() - open - 2));
    // Empty parentheses count as none: the widget's own value is passed on. The entry is copied
    // because a later Add can move or erase it.
    if (inside.empty())
        return [component = registered->component, handler = registered->handler](const HandlerValue& value) {
            if (component) handler(value);
        };
    // The argument is parsed once, here, and replaces whatever the widget passes.
    return [component = registered->component, handler = registered->handler,
            constant = ParseArgument(inside)](const HandlerValue&) {
        if (component) handler(constant);
    };
}

}  // namespace

void Handlers::Add(Component* component, std::string_view name, Handler handler) {
    auto& entries = RegisteredHandlers()[std::string(name)];
    // Destroyed rows of lists leave entries behind. They are removed before the vector has to grow.
    if (entries.size() == entries.capacity())
        std::erase_if(entries, [](const RegisteredHandler& entry) { return !entry.component; });
    entries.push_back({component, ClassName(*component), std::move(handler)});
}

Handler Handlers::Find(const Object* from, std::string_view text, std::string& problem) {
    if (text.find(';') == text.npos) return FindOne(from, text, problem);
    std::vector<Handler> handlers;
    // One unknown name rejects the whole list, so a list never runs in part.
    for (const std::string& single : Text::Split(text, ';')) {
        handlers.push_back(FindOne(from, single, problem));
        if (!handlers.back()) return nullptr;
    }
    return [handlers = std::move(handlers)](const HandlerValue& value) {
        for (const Handler& handler : handlers) handler(value);
    };
}
