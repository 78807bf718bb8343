/*
 * Walks the live object tree to tell what a player could see, read and touch. Paths are resolved
 * by one recursive walk that skips inactive branches and hands each match that passes CanBeSeen to
 * a callback; FindSeen and FindAllSeen differ only in when that callback stops the walk. Obstacle
 * starts with the same visibility test, then asks the touch system what lies at the object's
 * ScreenPosition. Nothing is cached, so an answer holds only for the moment of the call.
 */
#include "tools/drive/sight.h"

#include <fmt/format.h>

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/markup.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/widgets.h"

namespace {

std::string PlainText(const Label& label) {
    std::vector<StyledCharacter> characters;
    ReadMarkup(label.Text(), label.style.markup, characters);
    std::string text;
    for (const StyledCharacter& styled : characters) Text::Append(text, styled.character);
    return text;
}

// Searches depth first and looks at the object itself before its children. Hidden children are
// skipped with all below them, but whether the object itself is active isn't checked.
const Label* FirstLabel(const Object* object) {
    if (auto* label = object->Get<Label>()) return label;
    for (int i = 0; i < object->ChildCount(); ++i)
        if (object->Child(i)->IsActiveSelf())
            if (auto* label = FirstLabel(object->Child(i))) return label;
    return nullptr;
}

using Visitor = std::function<bool(Object*)>;

// Calls the visitor with each visible object of that path until it returns true, and returns whether it did.
// The path begins at a child of `parent`, or `anywhere` below it.
bool VisitSeen(const Object* parent, std::string_view path, bool anywhere, const Visitor& visitor) {
    if (parent->ChildCount() == 0) return false;
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (int i = 0; i < parent->ChildCount(); ++i) {
        Object* child = parent->Child(i);
        if (!child->IsActiveSelf()) continue;
        // The last name must also pass CanBeSeen before the visitor gets the object. Earlier names
        // hand on the rest of the path with `anywhere` off, so the next name must be a direct
        // child.
        if (child->Name() == name &&
            (slash == path.npos ? CanBeSeen(child) && visitor(child)
                                : VisitSeen(child, path.substr(slash + 1), false, visitor)))
            return true;
        // Searches below a child even if its name matched, since an object of the same name may
        // stand deeper.
        if (anywhere && VisitSeen(child, path, true, visitor)) return true;
    }
    return false;
}

// Objects below the persistent root come first. The scene is walked only if the visitor hasn't
// stopped by then.
bool VisitAllSeen(std::string_view path, const Visitor& visitor) {
    return VisitSeen(World::PersistentRoot(), path, true, visitor) ||
           VisitSeen(World::SceneRoot(), path, true, visitor);
}

bool IsBelow(const Object* object, const Object* above) {
    for (; object; object = object->Parent())
        if (object == above) return true;
    return false;
}

// Adds what the component shows, if it shows anything.
void Describe(Component& component, std::string& line) {
    if (auto* label = dynamic_cast<Label*>(&component)) line += fmt::format(" \"{}\"", PlainText(*label));
    if (auto* image = dynamic_cast<Image*>(&component); image && image->GetSprite())
        line += fmt::format(" [{}]", image->GetSprite()->name);
    if (auto* view = dynamic_cast<SpriteView*>(&component); view && view->sprite)
        line += fmt::format(" [{}]", view->sprite->name);
    if (auto* figure = dynamic_cast<SkeletonView*>(&component);
        figure && figure->Data() && figure->Clip() >= 0)
        line += fmt::format(" plays {}", figure->Data()->ClipName(figure->Clip()));
    if (auto* button = dynamic_cast<Button*>(&component))
        line += button->IsInteractable() ? " button" : " button, disabled";
    if (auto* toggle = dynamic_cast<Toggle*>(&component)) line += toggle->IsOn() ? " on" : " off";
    if (auto* slider = dynamic_cast<Slider*>(&component)) line += fmt::format(" {:g}", slider->Value());
    if (auto* field = dynamic_cast<TextField*>(&component))
        line += fmt::format(" field \"{}\"", field->Text());
    // Components without traits draw nothing.
    if (!component.IsEnabled() && component.traits) line += " (not shown)";
}

}  // namespace

bool CanBeSeen(const Object* object) {
    if (!object->IsActive()) return false;
    bool hasDrawable = false, isDrawn = false;
    // One running drawable is enough. An object without drawables, such as a mere container,
    // passes this test and depends on the walk below.
    for (auto& component : object->Components())
        if (component->traits & Component::DrawableTrait) {
            hasDrawable = true;
            isDrawn |= component->IsRunning();
        }
    if (hasDrawable && !isDrawn) return false;
    // Starts at the object itself, so its own canvas or group counts too. One canvas that isn't
    // running, or one running group without alpha, hides all below it.
    for (; object; object = object->Parent()) {
        if (auto* canvas = object->Get<Canvas>(); canvas && !canvas->IsRunning()) return false;
        if (auto* group = object->Get<Group>(); group && group->IsRunning() && group->alpha <= 0)
            return false;
    }
    return true;
}

Object* FindSeen(std::string_view path) {
    Object* first = nullptr;
    // The assignment yields the pointer, which counts as true, so the walk ends at the first
    // match.
    VisitAllSeen(path, [&first](Object* object) { return first = object; });
    return first;
}

std::vector<Object*> FindAllSeen(std::string_view path) {
    std::vector<Object*> all;
    VisitAllSeen(path, [&all](Object* object) {
        all.push_back(object);
        return false;
    });
    return all;
}

// Below a canvas, world coordinates serve as screen points; elsewhere the main camera projects
// them. Without a camera the result is -1 -1, which Obstacle reports as outside the screen.
Vec2 ScreenPosition(const Object* object) {
    if (object->GetInParents<Canvas>())
        return object->HasRect() ? object->WorldRect().Center() : object->WorldPosition().XY();
    Camera* camera = Camera::Main();
    return camera ? camera->ToScreen(object->WorldPosition()) : Vec2{-1, -1};
}

std::string TextOf(const Object* object) {
    const Label* label = FirstLabel(object);
    return label ? PlainText(*label) : std::string{};
}

std::string Description(const Object* object) {
    std::string line;
    for (auto& component : object->Components()) Describe(*component, line);
    if (!object->IsActiveSelf()) line += " (hidden)";
    return line;
}

std::string Obstacle(const Object* object) {
    if (!CanBeSeen(object)) return "it can't be seen";
    const Vec2 position = ScreenPosition(object);
    if (!Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(position))
        return fmt::format("it lies outside the screen, at {:.0f} {:.0f}", position.x, position.y);
    // Only the middle is tested: an object whose middle is covered counts as covered, even if its
    // edge is free.
    const Object* under = Touches::FindObjectAt(position);
    if (!under) return "nothing there takes touches";
    // A path may name the label of a button in place of the button.
    if (IsBelow(under, object) || (IsBelow(object, under) && !object->Get<Touchable>())) return {};
    return fmt::format("it is covered by {}", under->Path());
}

// One group on the way up that refuses touches is enough, the object's own included.
bool IsSliding(const Object* object) {
    for (; object; object = object->Parent())
        if (auto* group = object->Get<Group>(); group && !group->touchable) return true;
    return false;
}

bool IsTyping() {
    return TextField::IsAnyFocused();
}
