/*
 * Reads the XML files of templates and scenes into trees of ScreenElement and resolves `use`,
 * `copies` and <include>, so that the result holds plain elements. The constructor loads the
 * template files first, and ReadScene then reads a scene, takes out the templates declared in it
 * and expands the rest. Expand, Override and AddChild call each other down the tree, and
 * FindTemplate expands a template when it is first used. Elements and attributes keep the location
 * where they were written, which later problems refer to.
 */
#include "engine/ui/screen_source.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <set>

#include "engine/base/files.h"
#include "engine/base/line_counter.h"
#include "engine/base/text.h"

namespace {

// The limit holds for one `copies` attribute. Nested ones multiply: 10 rows of 20 cells make 200
// cells.
constexpr int MaxCopies = 1000;

// Stores a file name for ever, as source locations point to it.
const std::string* KeepFileName(std::string name) {
    // A set doesn't move its entries when it grows, so the pointers stay valid. Equal names give
    // the same pointer, which lets ExtractTemplates compare files by address.
    static std::set<std::string> names;
    return &*names.insert(std::move(name)).first;
}

// Copies names and values into strings, so the tree doesn't depend on the XML document, which
// ReadFile destroys when it returns.
ScreenElement ReadElement(const pugi::xml_node& node, const std::string* file, LineCounter& lines) {
    ScreenElement element;
    element.kind = node.name();
    element.location = {file, lines.LineAt(node.offset_debug())};
    // The name is kept apart from the attributes, so Find("name") doesn't see it. Attributes get
    // the line of their element, as pugixml gives offsets for nodes only.
    for (const pugi::xml_attribute& attribute : node.attributes()) {
        if (std::string_view(attribute.name()) == "name")
            element.name = attribute.value();
        else
            element.attributes.push_back({attribute.name(), attribute.value(), element.location});
    }
    for (const pugi::xml_node& child : node.children())
        if (child.type() == pugi::node_element) element.children.push_back(ReadElement(child, file, lines));
    return element;
}

// Replaces "{n}" by the copy's index and "{n+1}" by its number, which begins at 1.
void ReplaceCopyIndex(std::string& text, int index) {
    // With index 4, "slot{n}" becomes "slot4" and "slot{n+1}" becomes "slot5". The digits put in
    // can't form a new placeholder, so the search may go on from the same place and still ends.
    for (int add : {0, 1}) {
        const std::string_view placeholder = add ? "{n+1}" : "{n}";
        for (size_t start = text.find(placeholder); start != text.npos; start = text.find(placeholder, start))
            text.replace(start, placeholder.size(), std::to_string(index + add));
    }
}

// Changes names and attribute values of the whole subtree, including what came from templates and
// included scenes.
void SetCopyIndex(ScreenElement& element, int index) {
    ReplaceCopyIndex(element.name, index);
    for (auto& attribute : element.attributes) ReplaceCopyIndex(attribute.text, index);
    for (auto& child : element.children) SetCopyIndex(child, index);
}

// Moves a copy by "step" as many times as there are copies before it, so that the copies form a row.
void MoveBy(ScreenElement& element, const ScreenElement::Attribute& step, int times) {
    // A missing `at` counts as "0 0". With at="10 20", step="0 -40" and times 2, the copy is moved
    // to 10 and 20 - 80 = -60. The first copy gets an `at` as well, and so counts as placed when
    // its rectangle is read.
    const auto* at = element.Find("at");
    const auto from = Text::Split(at ? at->text : "0 0", ' '), distances = Text::Split(step.text, ' ');
    std::string position;
    for (size_t i = 0; i < 2; ++i) {
        float start = 0, distance = 0;
        if (i < from.size()) Text::ToFloat(from[i], start);
        if (i < distances.size()) Text::ToFloat(distances[i], distance);
        position += fmt::format("{}{}", i ? " " : "", start + distance * float(times));
    }
    // `at` points into the attributes, which Set may reallocate, so it must not be used after
    // this. Problems with the new position point to the step.
    element.Set({"at", position, step.location});
}

}  // namespace

std::string SourceLocation::Text() const {
    return (file ? *file : std::string()) + ":" + std::to_string(line) + ": ";
}

// The pointer is valid until an attribute is added. If a name occurs twice, the first one counts.
const ScreenElement::Attribute* ScreenElement::Find(std::string_view wanted) const {
    const auto found = std::ranges::find(attributes, wanted, &Attribute::name);
    return found == attributes.end() ? nullptr : &*found;
}

// The location is replaced together with the text, so a problem with an overridden value points to
// the element that overrode it.
void ScreenElement::Set(const Attribute& attribute) {
    const auto found = std::ranges::find(attributes, attribute.name, &Attribute::name);
    if (found == attributes.end())
        attributes.push_back(attribute);
    else
        *found = attribute;
}

// Templates are merely stored here, not expanded, so they can use each other whatever the order of
// their files. ReadFile has removed the templates from `root`, so any child left over is a stray;
// after a failed read there are none.
ScreenSource::ScreenSource(std::string folder, std::vector<std::string>& problems)
    : folder_(std::move(folder)), problems_(problems) {
    for (const std::string& name : Files::List(folder_ + "/templates", ".xml")) {
        ScreenElement root;
        ReadFile("templates/" + name, root);
        for (const ScreenElement& stray : root.children)
            Report(stray.location, "<" + stray.kind + "> stands outside of a <template>");
    }
}

void ScreenSource::Report(const SourceLocation& location, const std::string& problem) {
    problems_.push_back(location.Text() + problem);
}

bool ScreenSource::ReadFile(const std::string& path, ScreenElement& root) {
    // Messages name scene files without their folder, whose "scenes/" has 7 characters, while
    // template files keep "templates/".
    const std::string* file = KeepFileName(path.starts_with("scenes/") ? path.substr(7) : path);
    std::string text;
    if (!Files::Read(folder_ + "/" + path, text)) {
        problems_.push_back(*file + ": there is no such file");
        return false;
    }
    LineCounter lines(text);
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    // A file can fail to parse or parse without a root element; both end here, with the parser's
    // own description in the first case.
    if (!result || !document.document_element()) {
        Report({file, lines.LineAt(result.offset)}, result ? "there is nothing in it" : result.description());
        return false;
    }
    root = ReadElement(document.document_element(), file, lines);
    ExtractTemplates(root);
    return true;
}

// Moves the templates out of an element, as they may be declared anywhere and aren't part of the tree.
void ScreenSource::ExtractTemplates(ScreenElement& element) {
    for (ScreenElement& child : element.children) {
        // Inner templates are taken out first, so they don't count when the outer one is checked
        // for holding a single element.
        ExtractTemplates(child);
        if (child.kind != "template") continue;
        if (child.name.empty() || child.children.size() != 1) {
            Report(child.location, "a template needs a name and holds one element");
            continue;
        }
        // Creates the entry if the name is new; its source then has no file yet, which is how the
        // check below recognises a first declaration.
        TemplateEntry& entry = templates_[child.name];
        // The same file may be included twice, and then brings its templates again.
        if (entry.source.location.file && entry.source.location.file != child.location.file)
            Report(child.location,
                   "template " + child.name + " stands already in " + *entry.source.location.file);
        // The latest declaration wins, even if it was reported. Its state goes back to Unexpanded,
        // as an earlier expansion no longer fits the new source.
        entry.source = std::move(child.children.front());
        if (entry.source.name.empty()) entry.source.name = child.name;
        entry.state = TemplateEntry::Unexpanded;
    }
    // Erasing waits until the loop is over, since it moves the elements that the loop walks
    // through. Faulty templates are removed as well.
    std::erase_if(element.children, [](const ScreenElement& child) { return child.kind == "template"; });
}

bool ScreenSource::ReadScene(std::string_view name, ScreenElement& root) {
    // The name may come from an <include>, so it is checked before it becomes part of a path.
    if (!Files::IsSafeName(name)) {
        problems_.push_back(std::string(name) + ": not the name of a scene");
        return false;
    }
    ScreenElement source;
    if (!ReadFile("scenes/" + std::string(name) + ".xml", source)) return false;
    if (source.name.empty()) source.name = name;
    // Includes are read during Expand, so the scene must be listed as open just for that time. If
    // scene a includes b and b includes a, AddChild finds a in the list and reports it instead of
    // recursing without end.
    openScenes_.emplace_back(name);
    root = Expand(source);
    openScenes_.pop_back();
    return true;
}

const ScreenElement* ScreenSource::FindTemplate(std::string_view name) {
    const auto found = templates_.find(name);
    if (found == templates_.end()) return nullptr;
    TemplateEntry& entry = found->second;
    // This state can be met only from within the template's own expansion, directly or through
    // other templates. The null pointer ends the recursion, and Expand then also reports that
    // there is no such template.
    if (entry.state == TemplateEntry::Expanding) {
        Report(entry.source.location, "template " + std::string(name) + " uses itself");
        return nullptr;
    }
    if (entry.state == TemplateEntry::Unexpanded) {
        // Must be set before Expand, which may come back here for the same name. Later uses take
        // the stored result.
        entry.state = TemplateEntry::Expanding;
        entry.expanded = Expand(entry.source);
        entry.state = TemplateEntry::Expanded;
    }
    return &entry.expanded;
}

ScreenElement ScreenSource::Expand(const ScreenElement& source) {
    ScreenElement expanded;
    const ScreenElement::Attribute* use = source.Find("use");
    const ScreenElement* base = use ? FindTemplate(use->text) : nullptr;
    if (base) {
        // A copy, because the stored expansion serves the other users of the template too.
        expanded = *base;
        // A template that is a plain <object> becomes the kind of element that uses it. Any other keeps its
        // kind, and only an <object> or an element of the same kind can use it.
        if (expanded.kind == "object")
            expanded.kind = source.kind;
        else if (source.kind != "object" && source.kind != expanded.kind)
            Report(source.location,
                   "template " + use->text + " is a <" + expanded.kind + ">, not a <" + source.kind + ">");
        // The root is located where the template is used, while inherited attributes and children
        // still point into the template's file.
        expanded.location = source.location;
        if (!source.name.empty()) expanded.name = source.name;
    } else {
        if (use) Report(use->location, "no template " + use->text);
        expanded.kind = source.kind;
        expanded.name = source.name;
        expanded.location = source.location;
    }
    Override(expanded, source);
    return expanded;
}

// Applies an element's own attributes and children to a copy of its template.
void ScreenSource::Override(ScreenElement& element, const ScreenElement& source) {
    // These three are instructions that have been dealt with by now; kept, they would be reported
    // later as unknown attributes.
    for (const auto& attribute : source.attributes)
        if (attribute.name != "use" && attribute.name != "copies" && attribute.name != "step")
            element.Set(attribute);
    // Counted before anything is added, so the element's own children are matched with inherited
    // ones but not with each other: two new siblings may share a name.
    const size_t inheritedCount = element.children.size();
    for (const ScreenElement& child : source.children) AddChild(element, inheritedCount, child);
}

// Adds a child, or changes the template's child of the same name. The template's children are the first
// `inheritedCount` ones.
void ScreenSource::AddChild(ScreenElement& parent, size_t inheritedCount, const ScreenElement& source) {
    if (source.kind == "include") {
        const auto* file = source.Find("file");
        ScreenElement other;
        if (!file)
            Report(source.location, "<include> needs a file");
        else if (std::ranges::find(openScenes_, file->text) != openScenes_.end())
            Report(source.location, "scene " + file->text + " includes itself");
        else if (ReadScene(file->text, other))
            parent.children.push_back(std::move(other));
        return;
    }
    if (const auto* copies = source.Find("copies")) {
        int count = 0;
        if (!Text::ToInt(copies->text, count) || count < 0 || count > MaxCopies)
            return Report(copies->location, "copies=\"" + copies->text + "\" isn't a number up to " +
                                                std::to_string(MaxCopies));
        // Expanded once for all copies. Inner `copies` are resolved in this call, so a "{n}"
        // inside them has already taken the inner index before the outer one is filled in.
        const ScreenElement one = Expand(source);
        const auto* step = source.Find("step");
        for (int i = 0; i < count; ++i) {
            ScreenElement copy = one;
            SetCopyIndex(copy, i);
            // Keeps names apart if they have no placeholder: three copies of "slot" are called
            // "slot", "slot (1)" and "slot (2)".
            if (copy.name == one.name && i > 0) copy.name += " (" + std::to_string(i) + ")";
            // Comes after SetCopyIndex, so that a placeholder in `at` is a number by the time it
            // is read.
            if (step) MoveBy(copy, *step, i);
            parent.children.push_back(std::move(copy));
        }
        return;
    }
    if (!source.name.empty())
        for (size_t i = 0; i < inheritedCount; ++i) {
            ScreenElement& child = parent.children[i];
            if (child.name != source.name) continue;
            // An element with its own `use` replaces the inherited child entirely, with its
            // attributes and children, but keeps its place among the siblings. Without `use` the
            // two are merged.
            if (source.Find("use"))
                child = Expand(source);
            else if (source.kind != "object" && source.kind != child.kind)
                Report(source.location, child.name + " is a <" + child.kind + "> in the template, not a <" +
                                            source.kind + ">");
            else
                Override(child, source);
            return;
        }
    // Reached by unnamed elements and by names that the template doesn't have.
    parent.children.push_back(Expand(source));
}
