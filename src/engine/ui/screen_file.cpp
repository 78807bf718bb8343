#include "engine/ui/screen_file.h"

#include <set>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/pages.h"
#include "engine/ui/screen_kinds.h"
#include "engine/ui/screen_source.h"
#include "engine/ui/scroll.h"

namespace {

// Building a file again finds the same problems again, so each is reported only once.
class ProblemList {
public:
    const std::vector<std::string>& All() const { return all_; }
    void Take(std::vector<std::string>& found) {
        for (std::string& problem : found)
            if (known_.insert(problem).second) {
                Log::Error("{}", problem);
                all_.push_back(std::move(problem));
            }
        found.clear();
    }
    void Clear() {
        all_.clear();
        known_.clear();
    }

private:
    std::vector<std::string> all_;
    std::set<std::string> known_;
};

// All screen files that were read so far.
struct Library {
    std::string folder = "content";
    std::vector<std::string> found;  // Not reported yet.
    ProblemList problems;
    std::unique_ptr<ScreenSource> source;
    // Nodes are never removed, as objects point to them.
    std::unordered_map<std::string, std::unique_ptr<ScreenNode>> scenes, templates;

    ScreenSource& Source() {
        if (!source) source = std::make_unique<ScreenSource>(folder, found);
        return *source;
    }
};

Library& TheLibrary() {
    static Library library;
    return library;
}

std::unordered_map<std::string, ScreenFile::Factory>& Factories() {
    static std::unordered_map<std::string, ScreenFile::Factory> factories;
    return factories;
}

using Made = std::vector<std::pair<Object*, const ScreenNode*>>;

void Fill(Object& object, const ScreenNode& node, Made& made) {
    auto& found = TheLibrary().found;
    made.emplace_back(&object, &node);
    object.source = &node;
    if (node.layer >= 0) object.layer = uint32_t(node.layer);
    if (node.framed || object.Parent()->HasRect()) object.Rectangle() = node.rectangle;
    if (!object.HasRect() || node.position.z != 0) {
        const Vec3 position =
            object.HasRect() ? Vec3(object.Position().XY(), node.position.z) : node.position;
        object.SetPosition(position);
    }
    object.SetRotation(node.rotation);
    object.SetScale(node.scale);

    node.kind->make(object);
    Object* content = node.kind->name == "list" ? object.Child("content") : nullptr;
    for (const ScreenNode& child : node.children) {
        // The children of a list go into its content.
        Object* parent = content && child.name != "bar" ? content : &object;
        Object* childObject = parent->AddChild(child.name);
        Fill(*childObject, child, made);
        if (!child.active) childObject->SetActive(false);
    }
    for (const auto& setting : node.settings) setting.attribute->apply(object, setting.value);
    if (node.native)
        if (const auto* image = object.Get<Image>(); image && image->GetSprite())
            object.SetSize(image->GetSprite()->size);
    if (auto* view = object.Get<ScrollView>()) view->SetContent(view->Content());
    if (!node.enabled && !object.Components().empty()) object.Components().front()->SetEnabled(false);
    for (const std::string& component : node.components) {
        const auto factory = Factories().find(component);
        if (factory == Factories().end())
            found.push_back(node.place.Text() + "no component " + component);
        else
            factory->second(&object);
    }
}

// Binds every component to its parts, then connects the events for which the file names handlers.
void Connect(const Made& made) {
    auto& found = TheLibrary().found;
    std::vector<Component*> components;
    for (auto& [object, node] : made)
        for (auto& component : object->Components()) components.push_back(component.get());
    // Earlier events belong to an outer object that is still being bound.
    const size_t firstPending = Binder::Waiting();
    for (Component* component : components) {
        Binder binder(component, found);
        component->Bind(binder);
    }
    Binder::ConnectEvents(firstPending, found);
    for (auto& [object, node] : made) {
        for (const auto& call : node->calls) {
            std::string problem;
            if (Handler handler = Handlers::Find(object, call.handler, problem))
                call.event->connect(*object, std::move(handler));
            else
                found.push_back(call.place.Text() + object->Path() + ": " + problem);
        }
        for (const auto& given : node->given)
            if (!given.taken)
                found.push_back(given.place.Text() + object->Path() + ": nobody takes " + given.name);
    }
}

Object* BuildOff(const ScreenNode& node, Object* parent) {
    Object* object = parent->AddChild(node.name);
    object->SetActive(false);  // Components aren't shown before they are bound.
    Made made;
    Fill(*object, node, made);
    Connect(made);
    TheLibrary().problems.Take(TheLibrary().found);
    return object;
}

const ScreenNode* Template(std::string_view name) {
    Library& library = TheLibrary();
    const auto known = library.templates.find(std::string(name));
    if (known != library.templates.end()) return known->second.get();
    const ScreenElement* element = library.Source().Template(name);
    if (!element) return nullptr;
    auto& node = library.templates[std::string(name)];
    node = std::make_unique<ScreenNode>(*element, library.found);
    return node.get();
}

REGISTER_COMPONENT(Pages)

[[maybe_unused]] const bool BuildsCopies = (Object::build = BuildOff, true);

}  // namespace

Object* ScreenFile::Load(std::string_view name, Object* parent) {
    Library& library = TheLibrary();
    auto known = library.scenes.find(std::string(name));
    if (known == library.scenes.end()) {
        ScreenElement root;
        const bool read = library.Source().ReadScene(name, root);
        if (read) {
            auto node = std::make_unique<ScreenNode>(root, library.found);
            known = library.scenes.emplace(name, std::move(node)).first;
        }
        library.problems.Take(library.found);
        if (!read) return nullptr;
    }
    return Build(*known->second, parent);
}

bool ScreenFile::Exists(std::string_view name) {
    return Files::Exists(TheLibrary().folder + "/scenes/" + std::string(name) + ".xml");
}

Object* ScreenFile::Make(std::string_view name, Object* parent) {
    const ScreenNode* node = Template(name);
    if (!node) TheLibrary().found.push_back("no template " + std::string(name));
    TheLibrary().problems.Take(TheLibrary().found);
    return node ? Build(*node, parent) : nullptr;
}

bool ScreenFile::HasTemplate(std::string_view name) {
    return Template(name) != nullptr;
}

Object* ScreenFile::Build(const ScreenNode& node, Object* parent) {
    Object* object = BuildOff(node, parent);
    if (node.active) object->SetActive(true);
    return object;
}

const std::vector<std::string>& ScreenFile::Problems() {
    return TheLibrary().problems.All();
}

void ScreenFile::Register(std::string_view name, Factory factory) {
    Factories()[std::string(name)] = std::move(factory);
}

void ScreenFile::SetFolder(std::string contentFolder) {
    Library& library = TheLibrary();
    library.source = nullptr;
    library.scenes.clear();
    library.templates.clear();
    library.found.clear();
    library.problems.Clear();
    library.folder = std::move(contentFolder);
}
