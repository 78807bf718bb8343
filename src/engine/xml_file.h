#pragma once

#include <algorithm>
#include <array>
#include <initializer_list>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/line_counter.h"

// A range of numbers, written as "3" or "2 5".
struct FloatRange {
    float from = 0, to = 0;
};

// Reads an XML file that was written by hand, such as an effect, an atlas or a figure. Error() returns the
// first error with its file and line, or an empty text.
class XmlFile {
public:
    explicit XmlFile(std::string path);
    XmlFile(const XmlFile&) = delete;
    XmlFile& operator=(const XmlFile&) = delete;

    pugi::xml_node Root() const { return document_.document_element(); }
    const std::string& Path() const { return path_; }
    const std::string& Content() const { return text_; }
    int LineOf(pugi::xml_node node) { return lines_.LineAt(node.offset_debug()); }
    void ReportError(pugi::xml_node node, std::string_view cause);
    const std::string& Error() const { return error_; }

    // Reads one attribute. If it is missing, `out` stays as it is.
    template <class T>
    void Read(pugi::xml_node node, const char* name, T& out) {
        const pugi::xml_attribute attribute = node.attribute(name);
        if (attribute && !Parse(attribute.value(), out)) ReportUnreadable(node, attribute);
    }
    // Reports attributes that aren't listed.
    void CheckAttributes(pugi::xml_node node, std::initializer_list<std::string_view> known);

    // Fills an object from a node's attributes. The table lists the name of each attribute and the member it
    // is stored in. Other attributes are errors.
    template <class T, class Member>
    void Read(pugi::xml_node node, const std::vector<std::pair<std::string_view, Member>>& table, T& out) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name();
            const auto row = std::find_if(table.begin(), table.end(),
                                          [&](const auto& entry) { return entry.first == name; });
            if (row == table.end()) {
                ReportUnknown(node, attribute);
            } else if (!std::visit([&](auto member) { return Parse(attribute.value(), out.*member); },
                                   row->second)) {
                ReportUnreadable(node, attribute);
            }
        }
    }

    static bool Parse(std::string_view text, int& out);
    static bool Parse(std::string_view text, float& out);
    static bool Parse(std::string_view text, bool& out);
    static bool Parse(std::string_view text, FloatRange& out);
    static bool Parse(std::string_view text, Vec2& out);
    static bool Parse(std::string_view text, Color& out);
    static bool Parse(std::string_view text, std::string& out);
    // Parses values that are separated by spaces.
    template <class T>
    static bool Parse(std::string_view text, std::vector<T>& out) {
        out.clear();
        while (!text.empty()) {
            const size_t end = std::min(text.find(' '), text.size());
            if (end > 0 && !Parse(text.substr(0, end), out.emplace_back())) return false;
            text.remove_prefix(std::min(end + 1, text.size()));
        }
        return !out.empty();
    }
    template <size_t N>
    static bool Parse(std::string_view text, std::array<float, N>& out) {
        std::vector<float> numbers;
        if (!Parse(text, numbers) || numbers.size() != N) return false;
        std::ranges::copy(numbers, out.begin());
        return true;
    }

private:
    void ReportUnknown(pugi::xml_node node, pugi::xml_attribute attribute);
    void ReportUnreadable(pugi::xml_node node, pugi::xml_attribute attribute);

    std::string path_, text_, error_;
    LineCounter lines_{text_};
    pugi::xml_document document_;
};
