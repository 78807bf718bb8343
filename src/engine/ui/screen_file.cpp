/*
 * Turns screen files and templates into trees of objects, and keeps the parsed nodes in one shared
 * library, so that a file once read can be built again without parsing. A build has two passes:
 * FillObject creates the objects from the outside in and records them with their nodes, then
 * BindComponents binds the components and connects the events. The new root stays inactive until
 * both are done. Problems found on the way gather in newProblems until ReportNew moves them to the
 * lasting list.
 */
#include "engine/ui/screen_file.h"

#include <set>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_format.h"
#include "engine/ui/screen_source.h"
#include "engine/ui/scroll_view.h"

namespace {

// Building a file again finds the same problems again, so each is reported only once.
class ProblemList {
public:
    const std::vector<std::string>& All() const { return all_; }
    // Logs and keeps the problems that weren't seen since the last Clear. It leaves `found` empty,
    // so the caller can go on collecting in the same vector.
    void ReportNew(std::vector<std::string>& found) {
        for (std::string& problem : found) {
            const bool isNew = reported_.insert(problem).second;
            if (!isNew) continue;
            Log::Error("{}", problem);
            // The set holds its own copy and the log has the text already, so the string may be
            // moved now.
            all_.push_back(std::move(problem));
        }
        found.clear();
    }
    void Clear() {
        all_.clear();
        reported_.clear();
    }

private:
    std::vector<std::string> all_;
    std::set<std::string> reported_;
};

// All screen files that were read so far.
struct ScreenLibrary {
    std::string folder = "content";
    std::vector<std::string> newProblems;  // Problems that are yet to be reported.
    ProblemList problems;
    std::unique_ptr<ScreenSource> source;
    // Nodes stay until SetFolder is called, as objects point to them.
    std::unordered_map<std::string, std::unique_ptr<ScreenNode>> scenes, templates;

    // Creates the source at the first request, with the folder that is set by then. SetFolder
    // drops it, so the next request reads from the new folder.
    ScreenSource& Source() {
        if (!source) source = std::make_unique<ScreenSource>(folder, newProblems);
        return *source;
    }
};

ScreenLibrary& GetLibrary() {
    static ScreenLibrary library;
    return library;
}

// The map is created at the first call. REGISTER_COMPONENT may therefore register from the static
// initializers of other files, in whatever order these run.
std::unordered_map<std::string, ScreenFile::Factory>& Factories() {
    static std::unordered_map<std::string, ScreenFile::Factory> factories;
    return factories;
}

using BuiltObjects = std::vector<std::pair<Object*, const ScreenNode*>>;

// Needs an object with a parent. An outer object stands before its children in `built`, as it is
// added before the recursion.
void FillObject(Object& object, const ScreenNode& node, BuiltObjects& built) {
    auto& problems = GetLibrary().newProblems;
    built.emplace_back(&object, &node);
    object.source = &node;
    if (node.layer >= 0) object.layer = uint32_t(node.layer);
    if (node.hasRectangle || object.Parent()->HasRect()) object.SetPlacement(node.placement);
    if (!object.HasRect() || node.position.z != 0) {
        // A rectangle keeps the x and y that its placement gave it and takes only z from the file.
        const Vec3 position =
            object.HasRect() ? Vec3(object.Position().XY(), node.position.z) : node.position;
        object.SetPosition(position);
    }
    object.SetRotation(node.rotation);
    object.SetScale(node.scale);

    node.kind->make(object);
    Object* content = node.kind->name == "list" ? object.Child("content") : nullptr;
    for (const ScreenNode& child : node.children) {
        // The children of a list go into its content, except for its bar.
        Object* parent = content && child.name != "bar" ? content : &object;
        Object* childObject = parent->AddChild(child.name);
        FillObject(*childObject, child, built);
        if (!child.active) childObject->SetActive(false);
    }
    // Settings follow the children because some of them look up other objects by path, as `follow`
    // does for a button.
    for (const auto& setting : node.settings) setting.attribute->apply(object, setting.value);
    if (node.takesPictureSize)
        if (const auto* image = object.Get<Image>(); image && image->GetSprite())
            object.SetSize(image->GetSprite()->size);
    // Anchors the content, now that the settings have told in which directions it scrolls.
    if (auto* view = object.Get<ScrollView>()) view->AnchorContent();
    // Switches off only the first component. Those that the file names are added below and stay
    // enabled.
    if (!node.enabled && !object.Components().empty()) object.Components().front()->SetEnabled(false);
    for (const std::string& component : node.components) {
        const auto factory = Factories().find(component);
        if (factory == Factories().end())
            problems.push_back(node.location.Text() + "no component " + component);
        else
            factory->second(&object);
    }
}

// Binds every component to its parts, then connects the events for which the file names handlers.
void BindComponents(const BuiltObjects& built) {
    auto& problems = GetLibrary().newProblems;
    // Collected first, so that a Bind that adds components can't disturb a walk through the
    // objects' own lists. Components added that way aren't bound by this loop.
    std::vector<Component*> components;
    for (auto& [object, node] : built)
        for (auto& component : object->Components()) components.push_back(component.get());
    // Earlier events belong to an outer object that is still being bound.
    const size_t firstPending = Binder::PendingEventCount();
    for (Component* component : components) {
        Binder binder(component, problems);
        component->Bind(binder);
    }
    // Waits until the loop has bound the last component. The start index keeps a nested build away
    // from events that were pending before it.
    Binder::ConnectEvents(firstPending, problems);
    for (auto& [object, node] : built) {
        for (const auto& call : node->calls) {
            std::string problem;
            if (Handler handler = Handlers::Find(object, call.handler, problem))
                call.event->connect(*object, std::move(handler));
            else
                problems.push_back(call.location.Text() + object->Path() + ": " + problem);
        }
        for (const auto& setting : node->componentSettings)
            if (!setting.used)
                problems.push_back(setting.location.Text() + object->Path() + ": no component reads set." +
                                   setting.name);
    }
}

// Leaves the root inactive even if its node is active; Build decides that afterwards. Problems are
// reported here, after both passes, so one build reports them together.
Object* BuildInactive(const ScreenNode& node, Object* parent) {
    Object* object = parent->AddChild(node.name);
    object->SetActive(false);  // Components aren't shown before they are bound.
    BuiltObjects built;
    FillObject(*object, node, built);
    BindComponents(built);
    GetLibrary().problems.ReportNew(GetLibrary().newProblems);
    return object;
}

// Says nothing about a missing template, so that HasTemplate can ask without causing a report.
// Only found templates are kept; an unknown name is looked up again next time. Problems from
// parsing wait in newProblems for the next report.
const ScreenNode* FindTemplate(std::string_view name) {
    ScreenLibrary& library = GetLibrary();
    const auto known = library.templates.find(std::string(name));
    if (known != library.templates.end()) return known->second.get();
    const ScreenElement* element = library.Source().FindTemplate(name);
    if (!element) return nullptr;
    auto& node = library.templates[std::string(name)];
    node = std::make_unique<ScreenNode>(*element, library.newProblems);
    return node.get();
}

// The comma expression installs the function during static initialization. The constant exists
// only to give the assignment a place at file scope.
[[maybe_unused]] const bool BuildsCopies = (Object::build = BuildInactive, true);

}  // namespace

Object* ScreenFile::Load(std::string_view name, Object* parent) {
    ScreenLibrary& library = GetLibrary();
    auto known = library.scenes.find(std::string(name));
    if (known == library.scenes.end()) {
        ScreenElement root;
        const bool read = library.Source().ReadScene(name, root);
        if (read) {
            auto node = std::make_unique<ScreenNode>(root, library.newProblems);
            // Only a file that was read gets here, so after a failure the next Load tries the file
            // again.
            known = library.scenes.emplace(name, std::move(node)).first;
        }
        // Stands before the return, so that the problems of a damaged file are reported too.
        library.problems.ReportNew(library.newProblems);
        if (!read) return nullptr;
    }
    return Build(*known->second, parent);
}

bool ScreenFile::Exists(std::string_view name) {
    return Files::Exists(GetLibrary().folder + "/scenes/" + std::string(name) + ".xml");
}

Object* ScreenFile::MakeFromTemplate(std::string_view name, Object* parent) {
    const ScreenNode* node = FindTemplate(name);
    if (!node) GetLibrary().newProblems.push_back("no template " + std::string(name));
    GetLibrary().problems.ReportNew(GetLibrary().newProblems);
    return node ? Build(*node, parent) : nullptr;
}

bool ScreenFile::HasTemplate(std::string_view name) {
    return FindTemplate(name) != nullptr;
}

Object* ScreenFile::Build(const ScreenNode& node, Object* parent) {
    Object* object = BuildInactive(node, parent);
    // Comes last, when the components are bound and their events connected.
    if (node.active) object->SetActive(true);
    return object;
}

const std::vector<std::string>& ScreenFile::Problems() {
    return GetLibrary().problems.All();
}

// Registering a name again replaces its earlier factory.
void ScreenFile::Register(std::string_view name, Factory factory) {
    Factories()[std::string(name)] = std::move(factory);
}

void ScreenFile::SetFolder(std::string contentFolder) {
    ScreenLibrary& library = GetLibrary();
    library.source = nullptr;
    library.scenes.clear();
    library.templates.clear();
    library.newProblems.clear();
    // Also forgets what was reported, so the same problem is logged again if it turns up in the
    // new folder. Registered factories stay.
    library.problems.Clear();
    library.folder = std::move(contentFolder);
}
