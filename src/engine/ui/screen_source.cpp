#include "engine/ui/screen_source.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <set>

#include "engine/base/files.h"
#include "engine/base/text.h"

namespace {

constexpr int MostCopies = 1000;

// Stores a file name for ever, as source locations point to it.
const std::string* Kept(std::string name) {
    static std::set<std::string> names;
    return &*names.insert(std::move(name)).first;
}

class Lines {
public:
    explicit Lines(std::string_view text) {
        for (size_t at = text.find('\n'); at != text.npos; at = text.find('\n', at + 1)) ends_.push_back(at);
    }
    int At(ptrdiff_t offset) const {
        const auto end = std::lower_bound(ends_.begin(), ends_.end(), size_t(std::max<ptrdiff_t>(offset, 0)));
        return int(end - ends_.begin()) + 1;
    }

private:
    std::vector<size_t> ends_;
};

ScreenElement Read(const pugi::xml_node& node, const std::string* file, const Lines& lines) {
    ScreenElement element;
    element.kind = node.name();
    element.place = {file, lines.At(node.offset_debug())};
    for (const pugi::xml_attribute& attribute : node.attributes()) {
        if (std::string_view(attribute.name()) == "name")
            element.name = attribute.value();
        else
            element.attributes.push_back({attribute.name(), attribute.value(), element.place});
    }
    for (const pugi::xml_node& child : node.children())
        if (child.type() == pugi::node_element) element.children.push_back(Read(child, file, lines));
    return element;
}

// Replaces "{n}" by the copy's index and "{n+1}" by its number, which begins at 1.
bool Replace(std::string& text, int index) {
    bool replaced = false;
    for (int add : {0, 1}) {
        const std::string_view placeholder = add ? "{n+1}" : "{n}";
        for (size_t at = text.find(placeholder); at != text.npos; at = text.find(placeholder, at)) {
            text.replace(at, placeholder.size(), std::to_string(index + add));
            replaced = true;
        }
    }
    return replaced;
}

void Number(ScreenElement& element, int index) {
    Replace(element.name, index);
    for (auto& attribute : element.attributes) Replace(attribute.text, index);
    for (auto& child : element.children) Number(child, index);
}

// Moves a copy by "step" as many times as there are copies before it, so that the copies form a row.
void MoveBy(ScreenElement& element, const ScreenElement::Attribute& step, int times) {
    const auto* at = element.Find("at");
    const auto from = Text::Split(at ? at->text : "0 0", ' '), distances = Text::Split(step.text, ' ');
    std::string position;
    for (size_t i = 0; i < 2; ++i) {
        float start = 0, distance = 0;
        if (i < from.size()) Text::ToFloat(from[i], start);
        if (i < distances.size()) Text::ToFloat(distances[i], distance);
        position += fmt::format("{}{}", i ? " " : "", start + distance * float(times));
    }
    element.Set({"at", position, step.place});
}

}  // namespace

std::string ScreenPlace::Text() const {
    return (file ? *file : std::string()) + ":" + std::to_string(line) + ": ";
}

const ScreenElement::Attribute* ScreenElement::Find(std::string_view wanted) const {
    const auto found = std::ranges::find(attributes, wanted, &Attribute::name);
    return found == attributes.end() ? nullptr : &*found;
}

void ScreenElement::Set(const Attribute& attribute) {
    const auto found = std::ranges::find(attributes, attribute.name, &Attribute::name);
    if (found == attributes.end())
        attributes.push_back(attribute);
    else
        *found = attribute;
}

ScreenSource::ScreenSource(std::string folder, std::vector<std::string>& problems)
    : folder_(std::move(folder)), problems_(problems) {
    for (const std::string& name : Files::List(folder_ + "/templates", ".xml")) {
        ScreenElement root;
        ReadFile("templates/" + name, root);
        for (const ScreenElement& stray : root.children)
            Report(stray.place, "<" + stray.kind + "> stands outside of a <template>");
    }
}

void ScreenSource::Report(const ScreenPlace& location, const std::string& problem) {
    problems_.push_back(location.Text() + problem);
}

bool ScreenSource::ReadFile(const std::string& path, ScreenElement& root) {
    const std::string* file = Kept(path.starts_with("scenes/") ? path.substr(7) : path);
    std::string text;
    if (!Files::Read(folder_ + "/" + path, text)) {
        problems_.push_back(*file + ": there is no such file");
        return false;
    }
    const Lines lines(text);
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result || !document.document_element()) {
        Report({file, lines.At(result.offset)}, result ? "there is nothing in it" : result.description());
        return false;
    }
    root = Read(document.document_element(), file, lines);
    TakeTemplates(root);
    return true;
}

// Moves the templates out of an element, as they may be declared anywhere and aren't part of the tree.
void ScreenSource::TakeTemplates(ScreenElement& element) {
    for (ScreenElement& child : element.children) {
        TakeTemplates(child);
        if (child.kind != "template") continue;
        if (child.name.empty() || child.children.size() != 1) {
            Report(child.place, "a template needs a name and holds one element");
            continue;
        }
        Part& entry = templates_[child.name];
        if (entry.written.place.file && entry.written.place.file != child.place.file)
            Report(child.place,
                   "template " + child.name + " stands already in " + entry.written.place.Text());
        entry.written = std::move(child.children.front());
        if (entry.written.name.empty()) entry.written.name = child.name;
        entry.state = Part::Written;
    }
    std::erase_if(element.children, [](const ScreenElement& child) { return child.kind == "template"; });
}

bool ScreenSource::ReadScene(std::string_view name, ScreenElement& root) {
    if (!Files::IsInside(name)) {
        problems_.push_back(std::string(name) + ": not the name of a scene");
        return false;
    }
    ScreenElement source;
    if (!ReadFile("scenes/" + std::string(name) + ".xml", source)) return false;
    if (source.name.empty()) source.name = name;
    reading_.emplace_back(name);
    root = Whole(source);
    reading_.pop_back();
    return true;
}

const ScreenElement* ScreenSource::Template(std::string_view name) {
    const auto found = templates_.find(name);
    if (found == templates_.end()) return nullptr;
    Part& entry = found->second;
    if (entry.state == Part::InWork) {
        Report(entry.written.place, "template " + std::string(name) + " uses itself");
        return nullptr;
    }
    if (entry.state == Part::Written) {
        entry.state = Part::InWork;
        entry.whole = Whole(entry.written);
        entry.state = Part::Whole;
    }
    return &entry.whole;
}

ScreenElement ScreenSource::Whole(const ScreenElement& source) {
    ScreenElement whole;
    const ScreenElement::Attribute* use = source.Find("use");
    const ScreenElement* base = use ? Template(use->text) : nullptr;
    if (base) {
        whole = *base;
        // A template that is a plain <object> can become any element; others can't change theirs.
        if (whole.kind == "object")
            whole.kind = source.kind;
        else if (source.kind != "object" && source.kind != whole.kind)
            Report(source.place,
                   "template " + use->text + " is a <" + whole.kind + ">, not a <" + source.kind + ">");
        whole.place = source.place;
        if (!source.name.empty()) whole.name = source.name;
    } else {
        if (use) Report(use->place, "no template " + use->text);
        whole.kind = source.kind;
        whole.name = source.name;
        whole.place = source.place;
    }
    Override(whole, source);
    return whole;
}

// Applies an element's own attributes and children to a copy of its template.
void ScreenSource::Override(ScreenElement& element, const ScreenElement& source) {
    for (const auto& attribute : source.attributes)
        if (attribute.name != "use" && attribute.name != "copies" && attribute.name != "step")
            element.Set(attribute);
    const size_t inheritedCount = element.children.size();
    for (const ScreenElement& child : source.children) AddChild(element, inheritedCount, child);
}

void ScreenSource::AddChild(ScreenElement& parent, size_t inheritedCount, const ScreenElement& source) {
    if (source.kind == "include") {
        const auto* file = source.Find("file");
        ScreenElement other;
        if (!file)
            Report(source.place, "<include> needs a file");
        else if (std::ranges::find(reading_, file->text) != reading_.end())
            Report(source.place, "scene " + file->text + " includes itself");
        else if (ReadScene(file->text, other))
            parent.children.push_back(std::move(other));
        return;
    }
    if (const auto* copies = source.Find("copies")) {
        int count = 0;
        if (!Text::ToInt(copies->text, count) || count < 0 || count > MostCopies)
            return Report(copies->place, "copies=\"" + copies->text + "\" isn't a number up to " +
                                             std::to_string(MostCopies));
        const ScreenElement one = Whole(source);
        const auto* step = source.Find("step");
        for (int i = 0; i < count; ++i) {
            ScreenElement copy = one;
            Number(copy, i);
            if (copy.name == one.name && i > 0) copy.name += " (" + std::to_string(i) + ")";
            if (step) MoveBy(copy, *step, i);
            parent.children.push_back(std::move(copy));
        }
        return;
    }
    if (!source.name.empty())
        for (size_t i = 0; i < inheritedCount; ++i) {
            ScreenElement& child = parent.children[i];
            if (child.name != source.name) continue;
            if (source.Find("use"))
                child = Whole(source);
            else if (source.kind != "object" && source.kind != child.kind)
                Report(source.place, child.name + " is a <" + child.kind + "> in the template, not a <" +
                                         source.kind + ">");
            else
                Override(child, source);
            return;
        }
    parent.children.push_back(Whole(source));
}
