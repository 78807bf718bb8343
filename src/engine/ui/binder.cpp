/*
 * Gives a component the settings, objects and event connections that its screen file describes.
 * Objects are looked up at once, and failures are added as text to a list of problems, so that one
 * run can report several. Events are connected in a second step: ConnectLater stores them in a
 * shared list, and ConnectEvents looks up their handlers afterwards, when On may have registered
 * those of further components.
 */
#include "engine/ui/binder.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/screen_node.h"

namespace {

struct PendingEvent {
    // Not owned. The object must exist until ConnectEvents has handled the entry, whereas the
    // texts are copies.
    const Object* object;
    std::string handlerText, name;
    std::function<void(Handler)> connect;
};
std::vector<PendingEvent> pendingEvents;

// Returns the object's file and path, such as "main_popups.xml: game/main/popups/goodsPopup".
std::string FileAndPath(const Object& object) {
    const bool known = object.source && object.source->location.file;
    return (known ? *object.source->location.file + ": " : std::string()) + object.Path();
}

// Finds a child by its name or by its index: "[0]", "[-1]".
Object* FindChild(const Object& from, std::string_view name) {
    int index = 0;
    // The length test excludes "[]". For "[-1]" the middle two characters are read as -1. If the
    // brackets hold no number, the whole text is taken as a name.
    if (name.size() > 2 && name.front() == '[' && name.back() == ']' &&
        Text::ToInt(name.substr(1, name.size() - 2), index))
        return from.Child(index);
    return from.Child(name);
}

// Resolves one step and recurses with the rest: "a/[0]/b" finds "a", then looks for "[0]/b" in it.
// A missing step ends the search with null.
Object* FindByPath(const Object& from, std::string_view path) {
    const size_t slash = path.find('/');
    Object* child = FindChild(from, path.substr(0, slash));
    return child && slash != path.npos ? FindByPath(*child, path.substr(slash + 1)) : child;
}

}  // namespace

Binder::Binder(Component* component, std::vector<std::string>& problems)
    : component_(component), problems_(problems) {}

// Null means that the object has no source or lacks this setting. The result points into the
// source node, so it is valid only as long as that node. A setting counts as used once it is
// found, even if its text proves unreadable.
const std::string* Binder::FindSetting(std::string_view name) const {
    const ScreenNode* source = component_->object->source;
    if (!source) return nullptr;
    const auto setting =
        std::ranges::find(source->componentSettings, name, &ScreenNode::ComponentSetting::name);
    if (setting == source->componentSettings.end()) return nullptr;
    setting->used = true;
    return &setting->text;
}

Object* Binder::FindObject(std::string_view path) {
    Object* object = component_->object;
    if (path.empty()) return object;
    // A setting of this name redirects the search. Its path is tried from the component's own
    // object and then from each ancestor, so the nearest match wins.
    if (const std::string* givenPath = FindSetting(path)) {
        for (const Object* from = object; from; from = from->Parent())
            if (Object* found = FindByPath(*from, *givenPath)) return found;
        // Templates come last, so an existing object takes precedence. Each call makes another
        // copy, which stays inactive until the caller activates it.
        if (ScreenFile::HasTemplate(*givenPath)) {
            Object* copy = ScreenFile::MakeFromTemplate(*givenPath, object);
            copy->SetActive(false);
            return copy;
        }
        problems_.push_back(FileAndPath(*object) + ": no object or template " + *givenPath);
        return nullptr;
    }
    // Without a setting, the name itself is a path below the component's object. Neither ancestors
    // nor templates are searched here.
    Object* found = FindByPath(*object, path);
    if (!found) problems_.push_back(FileAndPath(*object) + "/" + std::string(path) + ": no such child");
    return found;
}

void Binder::ReportWrongType(std::string_view path) {
    problems_.push_back(FileAndPath(*component_->object) + "/" + std::string(path) +
                        ": lacks the component that is needed");
}

void Binder::ReportUnreadable(std::string_view name, const std::string& text) {
    problems_.push_back(FileAndPath(*component_->object) + ": set." + std::string(name) + "=\"" + text +
                        "\" can't be read");
}

void Binder::On(std::string_view name, Handler handler) {
    Handlers::Add(component_, name, std::move(handler));
}

// An event without a setting is optional and is skipped without a report. `connect` runs later, so
// whatever it captures must still exist then.
void Binder::ConnectLater(std::string_view name, std::function<void(Handler)> connect) {
    if (const std::string* text = FindSetting(name))
        pendingEvents.push_back({component_->object, *text, std::string(name), std::move(connect)});
}

size_t Binder::PendingEventCount() {
    return pendingEvents.size();
}

// Handles only the entries from `firstPending` on, last first. If 3 were waiting before a screen
// was built and 5 are now, passing 3 handles indices 4 and 3 and leaves the earlier ones alone.
void Binder::ConnectEvents(size_t firstPending, std::vector<std::string>& problems) {
    for (; pendingEvents.size() > firstPending; pendingEvents.pop_back()) {
        // This reference points into the list, so neither the lookup nor `connect` may add pending
        // events.
        const PendingEvent& event = pendingEvents.back();
        std::string problem;
        if (Handler handler = Handlers::Find(event.object, event.handlerText, problem))
            event.connect(std::move(handler));
        else
            problems.push_back(FileAndPath(*event.object) + ": set." + event.name + ": " + problem);
    }
}

double Binder::ToNumber(const HandlerValue& value) {
    return std::visit(
        [](const auto& held) -> double {
            using Held = std::decay_t<decltype(held)>;
            // The choice must be made at compile time, because returning a held text as a number
            // wouldn't compile. A bool gives 0 or 1, and values that aren't numbers give 0.
            if constexpr (std::is_arithmetic_v<Held>)
                return held;
            else
                return 0;
        },
        value);
}

// Only the exact words are accepted. Any other text fails and leaves `out` false.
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
// Borrows the parser for screen attributes, so that pairs are written the same way in both places.
// On failure `out` keeps its value.
bool Binder::Read(const std::string& text, Vec2& out) {
    ScreenValue value;
    if (!ScreenAttribute{{}, {}, ScreenAttribute::Pair, nullptr}.Read(text, value)) return false;
    out = value.ToVec2();
    return true;
}
bool Binder::Read(const std::string& text, Color& out) {
    ScreenValue value;
    if (!ScreenAttribute{{}, {}, ScreenAttribute::Tint, nullptr}.Read(text, value)) return false;
    out = value.ToColor();
    return true;
}
// Unlike with pairs and colours, a failure overwrites `out`, with null.
bool Binder::Read(const std::string& text, SpriteRef& out) {
    out = Pictures::FindSprite(text);
    return out != nullptr;
}

// Spaces around the commas don't matter: "a, b" gives "a" and "b".
std::vector<std::string> Binder::SplitList(const std::string& text) {
    std::vector<std::string> list;
    for (const std::string& item : Text::Split(text, ',')) list.emplace_back(Text::Trim(item));
    return list;
}
