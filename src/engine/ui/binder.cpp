#include "engine/ui/binder.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/screen_node.h"

namespace {

struct Direction {
    const Object* object;
    std::string text, name;
    std::function<void(Handler)> connect;
};
std::vector<Direction> directions;

// "main.xml: popups/goodsPopup"
std::string Where(const Object& object) {
    const bool known = object.source && object.source->place.file;
    return (known ? *object.source->place.file + ": " : std::string()) + object.Path();
}

// Finds a child by its name or by its index: "[0]", "[-1]".
Object* Step(const Object& from, std::string_view name) {
    int index = 0;
    if (name.size() > 2 && name.front() == '[' && name.back() == ']' &&
        Text::ToInt(name.substr(1, name.size() - 2), index))
        return from.Child(index);
    return from.Child(name);
}

Object* Walk(const Object& from, std::string_view path) {
    const size_t slash = path.find('/');
    Object* child = Step(from, path.substr(0, slash));
    return child && slash != path.npos ? Walk(*child, path.substr(slash + 1)) : child;
}

}  // namespace

Binder::Binder(Component* component, std::vector<std::string>& problems)
    : component_(component), problems_(problems) {}

const std::string* Binder::Given(std::string_view name) const {
    const ScreenNode* source = component_->object->source;
    if (!source) return nullptr;
    const auto given = std::ranges::find(source->given, name, &ScreenNode::Given::name);
    if (given == source->given.end()) return nullptr;
    given->taken = true;
    return &given->text;
}

Object* Binder::Look(std::string_view path) {
    Object* object = component_->object;
    if (path.empty()) return object;
    if (const std::string* given = Given(path)) {
        for (const Object* from = object; from; from = from->Parent())
            if (Object* found = Walk(*from, *given)) return found;
        if (ScreenFile::HasTemplate(*given)) {
            Object* copy = ScreenFile::Make(*given, object);
            copy->SetActive(false);
            return copy;
        }
        problems_.push_back(Where(*object) + ": no object " + *given);
        return nullptr;
    }
    Object* found = Walk(*object, path);
    if (!found) problems_.push_back(Where(*object) + "/" + std::string(path) + ": no such child");
    return found;
}

Object* Binder::StandIn(std::string_view path) {
    Object* object = component_->object->AddChild(std::string(path));
    object->SetActive(false);
    return object;
}

// A stand-in lacks all of its own parts, so these problems are ignored.
void Binder::BindStandIn(Component* part) {
    std::vector<std::string> ignored;
    Binder binder(part, ignored);
    part->Bind(binder);
}

void Binder::Wrong(std::string_view path) {
    problems_.push_back(Where(*component_->object) + "/" + std::string(path) +
                        ": not of the kind that is needed");
}

void Binder::Unreadable(std::string_view name, const std::string& text) {
    problems_.push_back(Where(*component_->object) + ": set." + std::string(name) + "=\"" + text +
                        "\" can't be read");
}

void Binder::On(std::string_view name, Handler handler) {
    Handlers::Add(component_, name, std::move(handler));
}

void Binder::Direct(std::string_view name, std::function<void(Handler)> connect) {
    if (const std::string* text = Given(name))
        directions.push_back({component_->object, *text, std::string(name), std::move(connect)});
}

size_t Binder::Waiting() {
    return directions.size();
}

void Binder::ConnectEvents(size_t firstPending, std::vector<std::string>& problems) {
    for (; directions.size() > firstPending; directions.pop_back()) {
        const Direction& direction = directions.back();
        std::string problem;
        if (Handler handler = Handlers::Find(direction.object, direction.text, problem))
            direction.connect(std::move(handler));
        else
            problems.push_back(Where(*direction.object) + ": set." + direction.name + ": " + problem);
    }
}

double Binder::Number(const HandlerValue& value) {
    return std::visit(
        [](const auto& held) -> double {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_arithmetic_v<Held>)
                return held;
            else
                return 0;
        },
        value);
}

bool Binder::Read(const std::string& text, bool& out) {
    out = text == "true";
    return out || text == "false";
}
bool Binder::Read(const std::string& text, int& out) {
    return Text::ToInt(text, out);
}
bool Binder::Read(const std::string& text, float& out) {
    return Text::ToFloat(text, out);
}
bool Binder::Read(const std::string& text, std::string& out) {
    out = text;
    return true;
}
bool Binder::Read(const std::string& text, Vec2& out) {
    ScreenValue value;
    if (!ScreenAttribute{{}, {}, ScreenAttribute::Pair, nullptr}.Read(text, value)) return false;
    out = value.Pair();
    return true;
}
bool Binder::Read(const std::string& text, Color& out) {
    ScreenValue value;
    if (!ScreenAttribute{{}, {}, ScreenAttribute::Tint, nullptr}.Read(text, value)) return false;
    out = value.Tint();
    return true;
}
bool Binder::Read(const std::string& text, SpriteRef& out) {
    out = Pictures::Named(text);
    return out != nullptr;
}

std::vector<std::string> Binder::SplitList(const std::string& text) {
    std::vector<std::string> list;
    for (const std::string& one : Text::Split(text, ',')) list.emplace_back(Text::Trim(one));
    return list;
}
