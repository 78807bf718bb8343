#include "engine/ui/screen_source.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <set>

#include "engine/base/files.h"
#include "engine/base/text.h"

namespace {

constexpr int MostCopies = 1000;

// File names live as long as the places that point to them: for good.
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

// "{n}" is the number of the copy from 0 on, "{n+1}" from 1 on.
bool Replace(std::string& text, int number) {
    bool replaced = false;
    for (int add : {0, 1}) {
        const std::string_view sign = add ? "{n+1}" : "{n}";
        for (size_t at = text.find(sign); at != text.npos; at = text.find(sign, at)) {
            text.replace(at, sign.size(), std::to_string(number + add));
            replaced = true;
        }
    }
    return replaced;
}

void Number(ScreenElement& element, int number) {
    Replace(element.name, number);
    for (auto& attribute : element.attributes) Replace(attribute.text, number);
    for (auto& child : element.children) Number(child, number);
}

// Copies may stand in a row: each one "step" further than the one before.
void MoveBy(ScreenElement& element, const ScreenElement::Attribute& step, int times) {
    const auto* at = element.Find("at");
    const auto from = Text::Split(at ? at->text : "0 0", ' '), by = Text::Split(step.text, ' ');
    std::string place;
    for (size_t i = 0; i < 2; ++i) {
        float start = 0, way = 0;
        if (i < from.size()) Text::ToFloat(from[i], start);
        if (i < by.size()) Text::ToFloat(by[i], way);
        place += fmt::format("{}{}", i ? " " : "", start + way * float(times));
    }
    element.Set({"at", place, step.place});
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

void ScreenSource::Report(const ScreenPlace& place, const std::string& what) {
    problems_.push_back(place.Text() + what);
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

// Templates may stand anywhere in a file; they aren't part of its tree.
void ScreenSource::TakeTemplates(ScreenElement& element) {
    for (ScreenElement& child : element.children) {
        TakeTemplates(child);
        if (child.kind != "template") continue;
        if (child.name.empty() || child.children.size() != 1) {
            Report(child.place, "a template needs a name and holds one element");
            continue;
        }
        Part& part = templates_[child.name];
        if (part.written.place.file && part.written.place.file != child.place.file)
            Report(child.place, "template " + child.name + " stands already in " + part.written.place.Text());
        part.written = std::move(child.children.front());
        if (part.written.name.empty()) part.written.name = child.name;
        part.state = Part::Written;
    }
    std::erase_if(element.children, [](const ScreenElement& child) { return child.kind == "template"; });
}

bool ScreenSource::ReadScene(std::string_view name, ScreenElement& root) {
    if (!Files::IsInside(name)) {
        problems_.push_back(std::string(name) + ": not the name of a scene");
        return false;
    }
    ScreenElement written;
    if (!ReadFile("scenes/" + std::string(name) + ".xml", written)) return false;
    if (written.name.empty()) written.name = name;
    reading_.emplace_back(name);
    root = Whole(written);
    reading_.pop_back();
    return true;
}

const ScreenElement* ScreenSource::Template(std::string_view name) {
    const auto found = templates_.find(name);
    if (found == templates_.end()) return nullptr;
    Part& part = found->second;
    if (part.state == Part::InWork) {
        Report(part.written.place, "template " + std::string(name) + " uses itself");
        return nullptr;
    }
    if (part.state == Part::Written) {
        part.state = Part::InWork;
        part.whole = Whole(part.written);
        part.state = Part::Whole;
    }
    return &part.whole;
}

ScreenElement ScreenSource::Whole(const ScreenElement& written) {
    ScreenElement whole;
    const ScreenElement::Attribute* use = written.Find("use");
    const ScreenElement* base = use ? Template(use->text) : nullptr;
    if (base) {
        whole = *base;
        // A plain <object> can become anything; else a template stays what it is.
        if (whole.kind == "object")
            whole.kind = written.kind;
        else if (written.kind != "object" && written.kind != whole.kind)
            Report(written.place,
                   "template " + use->text + " is a <" + whole.kind + ">, not a <" + written.kind + ">");
        whole.place = written.place;
        if (!written.name.empty()) whole.name = written.name;
    } else {
        if (use) Report(use->place, "no template " + use->text);
        whole.kind = written.kind;
        whole.name = written.name;
        whole.place = written.place;
    }
    Override(whole, written);
    return whole;
}

// Puts attributes and children over those that came from a template.
void ScreenSource::Override(ScreenElement& element, const ScreenElement& written) {
    for (const auto& attribute : written.attributes)
        if (attribute.name != "use" && attribute.name != "copies" && attribute.name != "step")
            element.Set(attribute);
    const size_t inherited = element.children.size();
    for (const ScreenElement& child : written.children) AddChild(element, inherited, child);
}

void ScreenSource::AddChild(ScreenElement& parent, size_t inherited, const ScreenElement& written) {
    if (written.kind == "include") {
        const auto* file = written.Find("file");
        ScreenElement other;
        if (!file)
            Report(written.place, "<include> needs a file");
        else if (std::ranges::find(reading_, file->text) != reading_.end())
            Report(written.place, "scene " + file->text + " includes itself");
        else if (ReadScene(file->text, other))
            parent.children.push_back(std::move(other));
        return;
    }
    if (const auto* copies = written.Find("copies")) {
        int count = 0;
        if (!Text::ToInt(copies->text, count) || count < 0 || count > MostCopies)
            return Report(copies->place, "copies=\"" + copies->text + "\" isn't a number up to " +
                                             std::to_string(MostCopies));
        const ScreenElement one = Whole(written);
        const auto* step = written.Find("step");
        for (int i = 0; i < count; ++i) {
            ScreenElement copy = one;
            Number(copy, i);
            if (copy.name == one.name && i > 0) copy.name += " (" + std::to_string(i) + ")";
            if (step) MoveBy(copy, *step, i);
            parent.children.push_back(std::move(copy));
        }
        return;
    }
    if (!written.name.empty())
        for (size_t i = 0; i < inherited; ++i) {
            ScreenElement& child = parent.children[i];
            if (child.name != written.name) continue;
            if (written.Find("use"))
                child = Whole(written);
            else if (written.kind != "object" && written.kind != child.kind)
                Report(written.place, child.name + " is a <" + child.kind + "> in the template, not a <" +
                                          written.kind + ">");
            else
                Override(child, written);
            return;
        }
    parent.children.push_back(Whole(written));
}
