/*
 * Turns a ScreenElement tree, whose templates and copies are already resolved, into ScreenNodes
 * with parsed values. The constructor looks up the element kind first, because the rectangle and
 * the attributes are both read according to it, and then builds the children recursively.
 * Attribute values go through ScreenAttribute::Read into settings, while events, components and
 * component settings are collected as text with their locations. Whatever can't be read is added
 * to `problems` with its file and line, and reading goes on, so one pass reports as much as
 * possible.
 */
#include "engine/ui/screen_node.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"
#include "engine/skeleton/skeleton_data.h"
#include "engine/ui/screen_format.h"

namespace {

// An attribute, for example of a button, that sets the text of its child "label" or the picture of "icon".
struct ShortAttribute {
    // `child` is the name of the child element that receives the value, and `attribute` is what
    // the value is called there: icon="star" on a button becomes sprite="star" on its child
    // "icon".
    std::string_view name, child, attribute;
};
constexpr ShortAttribute ShortAttributes[] = {
    {"key", "label", "key"}, {"text", "label", "text"}, {"icon", "icon", "sprite"}};

// The location's text already ends with a colon and a blank, so `problem` follows it directly.
void Report(std::vector<std::string>& problems, const SourceLocation& location, const std::string& problem) {
    problems.push_back(location.Text() + problem);
}

// Reads one to four numbers separated by blanks. Repeated blanks do no harm: "10  20" gives count
// 2. Empty text, a fifth number or a word that isn't a number makes it fail, and `value` may then
// hold the numbers read so far.
bool ReadNumbers(const std::string& text, ScreenValue& value) {
    value.count = 0;
    for (const std::string& word : Text::Split(text, ' ')) {
        if (word.empty()) continue;
        // The count is compared first, as a fifth number would otherwise be written past the end
        // of the array.
        if (value.count == value.numbers.size() || !Text::ToFloat(word, value.numbers[value.count]))
            return false;
        ++value.count;
    }
    return value.count > 0;
}

// Reads "#rrggbb", "#rrggbbaa", or "#rrggbb 0.5" with its alpha.
bool ReadColor(std::string_view text, ScreenValue& value) {
    text = Text::Trim(text);
    // Without a blank, find() returns npos, which min() turns into the length, so the whole text
    // is taken as the colour.
    const size_t blank = std::min(text.find(' '), text.size());
    Color color;
    if (!Color::Parse(text.substr(0, blank), color)) return false;
    value.numbers = {color.r, color.g, color.b, color.a};
    // A number after the blank replaces the alpha that Color::Parse delivered: "#ff0000 0.5" has
    // its blank at 7, and "0.5" goes to numbers[3].
    return blank == text.size() || Text::ToFloat(Text::Trim(text.substr(blank)), value.numbers[3]);
}

// Other spellings, such as "1" or "True", are refused and leave `flag` at 0.
bool ReadFlag(std::string_view text, float& flag) {
    flag = text == "true" ? 1.f : 0.f;
    return text == "true" || text == "false";
}

// Reads an anchor: four numbers, or one or two words such as "right top".
bool ReadAnchor(const std::string& text, Placement& placement) {
    ScreenValue numbers;
    // Any other count of numbers falls through to the words below, where a number is an unknown
    // word and makes the anchor unreadable.
    if (ReadNumbers(text, numbers) && numbers.count == 4) {
        const auto& n = numbers.numbers;
        placement.anchorMin = {n[0], n[1]};
        placement.anchorMax = {n[2], n[3]};
        return true;
    }
    // An axis that no word names stays in the middle: "top" alone gives (0.5, 1).
    placement.anchorMin = placement.anchorMax = {0.5f, 0.5f};
    const auto words = Text::Split(text, ' ');
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        // "left" and "top" tell their axis themselves, but "stretch" depends on its place: alone
        // it means both axes, first it means x, second it means y. So "stretch top" spans the
        // width at the upper edge, and "left stretch" spans the height at the left edge.
        if (word == "left" || word == "right")
            placement.anchorMin.x = placement.anchorMax.x = word == "left" ? 0 : 1;
        else if (word == "top" || word == "bottom")
            placement.anchorMin.y = placement.anchorMax.y = word == "bottom" ? 0 : 1;
        else if (word == "stretch" && words.size() == 1)
            placement.anchorMin = {0, 0}, placement.anchorMax = {1, 1};
        else if (word == "stretch" && i == 0)
            placement.anchorMin.x = 0, placement.anchorMax.x = 1;
        else if (word == "stretch")
            placement.anchorMin.y = 0, placement.anchorMax.y = 1;
        else if (word != "center" && word != "middle")
            return false;
    }
    return words.size() <= 2;
}

// Sets the distances of a stretched rectangle from both ends of its parent, on one axis.
void SetInset(float& position, float& size, float pivot, float before, float after) {
    size = -before - after;
    position = before + size * pivot;
}

}  // namespace

// Parses `text` according to the attribute's type and returns whether it is valid. After a failure
// `value` may be partly filled, so callers must look at the result before they use it.
bool ScreenAttribute::Read(const std::string& text, ScreenValue& value) const {
    switch (type) {
        case Number: return ReadNumbers(text, value) && value.count == 1;
        case Pair: return ReadNumbers(text, value) && value.count == 2;
        case Numbers: return ReadNumbers(text, value);
        case Flag: return ReadFlag(text, value.numbers[0]);
        case Tint: return ReadColor(text, value);
        case Word: {
            // The word is stored as its index: with words "left center right", "center" becomes 1.
            // The order of `words` therefore has to agree with what `apply` expects from Word().
            const auto allowed = Text::Split(words, ' ');
            const auto found = std::ranges::find(allowed, text);
            value.numbers[0] = float(found - allowed.begin());
            return found != allowed.end();
        }
        case Picture:
            // The name is stored before it is checked, because ReadAttribute keeps the setting of
            // a picture or figure even if this returns false.
            value.text = text;
            // Without the art folder any name is accepted.
            return text.empty() || !Pictures::Has("ui") ||
                   Pictures::FindSprite(text) != Pictures::Placeholder();
        case Figure: value.text = text; return SkeletonData::Has(text);
        case Text: value.text = text; return true;
    }
    return false;
}

// `kind`, the settings and the calls point into the tables of element kinds, attributes and
// events, so those tables must outlive the node.
ScreenNode::ScreenNode(const ScreenElement& element, std::vector<std::string>& problems)
    : name(element.name), location(element.location) {
    const auto kinds = ElementKinds();
    const auto found = std::ranges::find(kinds, element.kind, &ElementKind::name);
    if (found == kinds.end()) Report(problems, location, "unknown element <" + element.kind + ">");
    kind = found == kinds.end() ? &kinds[1] : &*found;  // An unknown element becomes an <object>.
    // An unnamed element is called after its kind as written in the file, even if that kind is
    // unknown.
    if (name.empty()) name = element.kind;

    ReadRectangle(element, problems);
    for (const auto& attribute : element.attributes) ReadAttribute(attribute, problems);
    // The picture of a widget takes touches by default.
    if (ContainsWord("button toggle slider input scroll list", kind->name) && element.Find("sprite") &&
        !element.Find("touch"))
        ReadAttribute({"touch", "true", location}, problems);
    // Settings are ordered by the address of their attribute, which is its index in the table, so
    // they are applied in the table's order whatever the file's order is. This has to follow the
    // default for "touch", which adds a setting too.
    std::ranges::stable_sort(settings, {}, &Setting::attribute);

    for (const ScreenElement& child : element.children) {
        // Finds out whether the parent has a short attribute for this child. A <text> is left out,
        // since "text" and "key" there describe the element itself.
        const bool hasShort = std::ranges::any_of(ShortAttributes, [&](const ShortAttribute& entry) {
            return child.name == entry.child && element.kind != "text" && element.Find(entry.name);
        });
        if (!hasShort) {
            children.emplace_back(child, problems);
            continue;
        }
        // A copy is filled, as the source element is const. The parent's value replaces the
        // child's own: a button with text="Play" overrides the text of its "label". The location
        // stays that of the parent's attribute, where an error would have to be corrected.
        ScreenElement filled = child;
        for (const ShortAttribute& entry : ShortAttributes)
            if (const auto* shortAttribute = element.Find(entry.name);
                shortAttribute && child.name == entry.child)
                filled.Set({std::string(entry.attribute), shortAttribute->text, shortAttribute->location});
        children.emplace_back(filled, problems);
    }
}

// The steps depend on each other: the anchor decides which axes are stretched, these give the
// default pivot, and the margins need both. On a stretched axis a margin overwrites what `size`
// and `at` have set.
void ScreenNode::ReadRectangle(const ScreenElement& element, std::vector<std::string>& problems) {
    const auto findNumbers = [&](std::string_view name, size_t minCount, size_t maxCount,
                                 ScreenValue& value) {
        const auto* attribute = element.Find(name);
        if (!attribute || attribute->text.empty())
            return false;  // An empty value cancels the template's value.
        if (ReadNumbers(attribute->text, value) && value.count >= minCount && value.count <= maxCount)
            return true;
        Report(problems, attribute->location, attribute->name + "=\"" + attribute->text + "\" can't be read");
        return false;
    };
    ScreenValue at, size, margin, pivot, angle, factors;
    // The optional third number of `at` is z.
    const bool placed = findNumbers("at", 2, 3, at), sized = findNumbers("size", 2, 2, size);
    const auto* anchor = element.Find("anchor");
    if (anchor && anchor->text.empty()) anchor = nullptr;
    if (anchor && !ReadAnchor(anchor->text, placement))
        Report(problems, anchor->location, "anchor=\"" + anchor->text + "\" can't be read");
    const bool hasMargin = findNumbers("margin", 1, 4, margin);
    // An element that fills its parent by default stops doing so once `at` or `size` is given.
    const bool fills = kind->placement == ElementKind::FillsParent && !placed && !sized;
    if (!anchor && (fills || hasMargin)) placement.anchorMin = {0, 0}, placement.anchorMax = {1, 1};
    hasRectangle = anchor || sized || hasMargin || kind->name == "canvas";

    // By default, the pivot lies at the rectangle's corner or side that the anchor names.
    const bool stretchedX = placement.anchorMin.x != placement.anchorMax.x;
    const bool stretchedY = placement.anchorMin.y != placement.anchorMax.y;
    // With the anchor "right top" the pivot is (1, 1), so `at` measures from corner to corner;
    // with "stretch top" it is (0.5, 1).
    placement.pivot = {stretchedX ? 0.5f : placement.anchorMin.x, stretchedY ? 0.5f : placement.anchorMin.y};
    if (findNumbers("pivot", 2, 2, pivot)) placement.pivot = pivot.ToVec2();

    if (sized) placement.size = size.ToVec2();
    placement.position = at.ToVec2();
    position = {at.numbers[0], at.numbers[1], at.numbers[2]};
    if (hasMargin) {
        // One number for all sides; two: left and right, then top and bottom; four: left, top, right, bottom.
        const auto& n = margin.numbers;
        // Sides left out are taken from the opposite side: "10 20" gives left and right 10, top
        // and bottom 20, and "1 2 3" gives left 1, top 2, right 3, bottom 2.
        const float top = margin.count > 1 ? n[1] : n[0], right = margin.count > 2 ? n[2] : n[0];
        const float bottom = margin.count > 3 ? n[3] : top;
        // The margins of sides that aren't stretched must be 0, except in a single number, which counts for
        // the stretched sides.
        const bool ignored = margin.count == 1 ? !stretchedX && !stretchedY && top != 0
                                               : (!stretchedX && (n[0] != 0 || right != 0)) ||
                                                     (!stretchedY && (top != 0 || bottom != 0));
        // A template's margin isn't reported if the element itself has changed the anchor. If the
        // margin is ignored, `anchor` isn't null, because a margin without an anchor stretches all sides.
        const auto* attribute = element.Find("margin");
        // Attributes carry the line of their element, so equal texts mean that the margin was
        // written on this element or together with the anchor.
        const std::string marginLocation = ignored ? attribute->location.Text() : "";
        if (ignored && (marginLocation == location.Text() || marginLocation == anchor->location.Text()))
            Report(problems, attribute->location,
                   "margin=\"" + attribute->text + "\" names a side that isn't stretched: use `at` there");
        if (stretchedX) SetInset(placement.position.x, placement.size.x, placement.pivot.x, n[0], right);
        // The y axis points up, with 0 at the bottom, so the bottom margin is the one that comes
        // before.
        if (stretchedY) SetInset(placement.position.y, placement.size.y, placement.pivot.y, bottom, top);
    }
    takesPictureSize = !sized && !stretchedX && !stretchedY && element.Find("sprite");
    // These elements show nothing without a size. Pictures and groups may get theirs later.
    if (ContainsWord("text scroll list", kind->name) && !takesPictureSize) {
        // With `tall` a missing height is accepted, but the width is still needed unless it is
        // stretched.
        const bool takesTextHeight = element.Find("tall");
        if ((!stretchedX && placement.size.x == 0) ||
            (!stretchedY && placement.size.y == 0 && !takesTextHeight))
            Report(problems, location, "<" + element.kind + "> needs a size");
    }
    if (findNumbers("rotation", 1, 1, angle)) rotation = angle.Number();
    // One number scales both axes, as count - 1 is then 0; "2 3" gives x 2 and y 3. The count is
    // at least 1 here, so the index can't wrap around.
    if (findNumbers("scale", 1, 2, factors)) scale = {factors.numbers[0], factors.numbers[factors.count - 1]};
}

// Sorts one attribute into the member that keeps it. The names handled by the node itself are
// tried first, then events, then the attribute table, so an earlier group hides an equal name in a
// later one.
void ScreenNode::ReadAttribute(const ScreenElement::Attribute& attribute,
                               std::vector<std::string>& problems) {
    static constexpr std::string_view RectangleAttributes = "at size anchor margin pivot rotation scale";
    const std::string& attributeName = attribute.name;
    const auto reportUnreadable = [&] {
        Report(problems, attribute.location, attributeName + "=\"" + attribute.text + "\" can't be read");
    };
    // ReadRectangle has handled these already; without this return they would end in the search
    // for unknown attributes.
    if (ContainsWord(RectangleAttributes, attributeName)) return;
    const auto events = ScreenEvents();
    const auto event = std::ranges::find_if(events, [&](const ScreenEvent& known) {
        return known.name == attributeName && ContainsWord(known.kinds, kind->name);
    });
    if (attributeName == "active" || attributeName == "enabled") {
        float flag = 0;
        if (!ReadFlag(attribute.text, flag)) reportUnreadable();
        (attributeName == "active" ? active : enabled) = flag != 0;
    } else if (attributeName == "layer") {
        layer = int(LayerIndex(attribute.text));
    } else if (attributeName == "component") {
        for (const std::string& component : ::Text::Split(attribute.text, ' '))
            if (!component.empty()) components.push_back(component);
    } else if (attributeName.starts_with("set.")) {
        // Drops the four characters "set.", so "set.speed" is kept as "speed". The name can't be
        // checked here, as only the component knows it.
        componentSettings.push_back({attributeName.substr(4), attribute.text, attribute.location});
    } else if (event != events.end()) {
        // An empty handler connects nothing, which lets an element cancel the handler of its
        // template.
        if (!attribute.text.empty()) calls.push_back({&*event, attribute.text, attribute.location});
    } else {
        for (const ScreenAttribute& known : ScreenAttributes()) {
            // The same name may stand in the table more than once for different kinds, so both
            // name and kind must match. The first match decides, even if its value can't be read.
            if (known.name != attributeName || !ContainsWord(known.kinds, kind->name)) continue;
            Setting setting{&known, {}};
            const bool isPictureOrFigure =
                known.type == ScreenAttribute::Picture || known.type == ScreenAttribute::Figure;
            const bool read = known.Read(attribute.text, setting.value);
            if (!read)
                isPictureOrFigure
                    ? Report(problems, attribute.location, "no picture or figure " + attribute.text)
                    : reportUnreadable();
            // A missing picture shows a placeholder, a missing figure shows nothing.
            if (read || isPictureOrFigure) settings.push_back(std::move(setting));
            return;
        }
        // Short attributes aren't reported, because the constructor passes them on to the
        // children.
        if (std::ranges::count(ShortAttributes, attributeName, &ShortAttribute::name) == 0)
            Report(problems, attribute.location,
                   "<" + std::string(kind->name) + "> has no attribute " + attributeName);
    }
}
