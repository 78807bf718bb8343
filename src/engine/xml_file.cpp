/*
 * Loads an XML file into a pugixml document and turns attribute texts into typed values. Loading
 * and the later checks share one error text that keeps the first problem, so a caller can read the
 * whole file and ask for the error once at the end. The Parse overloads return false for text they
 * can't read, which the Read templates turn into a report with the node's line.
 */
#include "engine/xml_file.h"

#include <fmt/format.h>

#include "engine/base/files.h"
#include "engine/base/text.h"

XmlFile::XmlFile(std::string path) : path_(std::move(path)) {
    if (!Files::Read(path_, text_)) {
        error_ = fmt::format("{}: can't be read", path_);
        return;
    }
    // The member was first built while the text was still empty. Parse errors and LineOf both look
    // up their offsets in it.
    lines_ = LineCounter(text_);
    const pugi::xml_parse_result result = document_.load_buffer(text_.data(), text_.size());
    if (result) return;
    error_ = fmt::format("{}, line {}: {}", path_, lines_.LineAt(result.offset), result.description());
    // Drops what was parsed before the error, so Root() gives a null node instead of half a file.
    document_.reset();
}

void XmlFile::ReportError(pugi::xml_node node, std::string_view cause) {
    if (!error_.empty()) return;
    error_ = fmt::format("{}, line {}: {}", path_, LineOf(node), cause);
}

void XmlFile::ReportUnknown(pugi::xml_node node, pugi::xml_attribute attribute) {
    ReportError(node, fmt::format("unknown attribute {}", attribute.name()));
}

void XmlFile::ReportUnreadable(pugi::xml_node node, pugi::xml_attribute attribute) {
    ReportError(node, fmt::format("{}=\"{}\" can't be read", attribute.name(), attribute.value()));
}

void XmlFile::CheckAttributes(pugi::xml_node node, std::initializer_list<std::string_view> known) {
    for (pugi::xml_attribute attribute : node.attributes())
        if (std::ranges::find(known, attribute.name()) == known.end()) ReportUnknown(node, attribute);
}

bool XmlFile::Parse(std::string_view text, int& out) {
    return Text::ToInt(text, out);
}

bool XmlFile::Parse(std::string_view text, float& out) {
    return Text::ToFloat(text, out);
}

bool XmlFile::Parse(std::string_view text, bool& out) {
    out = text == "true";
    return out || text == "false";
}

bool XmlFile::Parse(std::string_view text, FloatRange& out) {
    std::vector<float> numbers;
    if (!Parse(text, numbers) || numbers.size() > 2) return false;
    // "3" gives 3 to 3, and "2 5" gives 2 to 5. The list has at least one number here, since
    // parsing an empty one fails.
    out = {numbers.front(), numbers.back()};
    return true;
}

bool XmlFile::Parse(std::string_view text, Vec2& out) {
    std::vector<float> numbers;
    if (!Parse(text, numbers) || numbers.size() != 2) return false;
    out = {numbers[0], numbers[1]};
    return true;
}

bool XmlFile::Parse(std::string_view text, Color& out) {
    return Color::Parse(text, out);
}

bool XmlFile::Parse(std::string_view text, std::string& out) {
    out = text;
    return !text.empty();
}
