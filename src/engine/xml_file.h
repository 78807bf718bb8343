#pragma once

#include <algorithm>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/geometry.h"

// A range of numbers, written as "3" or "2 5".
struct FloatRange {
    float from = 0, to = 0;
    float At(float fraction) const { return from + (to - from) * fraction; }
};

// Reads a small XML file that was written by hand, such as an effect or a sound. Error() returns the first
// error with its file and line, or an empty text.
class XmlFile {
public:
    explicit XmlFile(std::string path);

    pugi::xml_node Root() const { return document_.document_element(); }
    void ReportError(pugi::xml_node node, std::string_view cause);
    const std::string& Error() const { return error_; }

    // Fills an object from a node's attributes. The table lists the name of each attribute and the member it
    // is stored in. Other attributes are errors.
    template <class T, class Member>
    void Read(pugi::xml_node node, const std::vector<std::pair<std::string_view, Member>>& table, T& out) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name();
            const auto row = std::find_if(table.begin(), table.end(),
                                          [&](const auto& entry) { return entry.first == name; });
            if (row == table.end()) {
                ReportError(node, "unknown attribute " + std::string(name));
            } else if (!std::visit([&](auto member) { return Parse(attribute.value(), out.*member); },
                                   row->second)) {
                ReportError(node, std::string(name) + "=\"" + attribute.value() + "\" can't be read");
            }
        }
    }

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

private:
    std::string path_, text_, error_;
    pugi::xml_document document_;
};
