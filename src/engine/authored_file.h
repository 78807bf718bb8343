#pragma once

#include <algorithm>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/geometry.h"

// Anything between two numbers; written as "3" or "2 5".
struct Span {
    float from = 0, to = 0;
    float At(float part) const { return from + (to - from) * part; }
};

// A small XML file that a person wrote: effects and sounds. The first thing that is wrong is kept, with file,
// line and cause.
class AuthoredFile {
public:
    explicit AuthoredFile(std::string path);

    pugi::xml_node Root() const { return document_.document_element(); }
    void Blame(pugi::xml_node at, std::string_view cause);
    const std::string& Error() const { return error_; }

    // Fills an object from a node's attributes, by a table of their names. One that isn't in the table is an
    // error.
    template <class T, class Member>
    void Read(pugi::xml_node node, const std::vector<std::pair<std::string_view, Member>>& table, T& out) {
        for (pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name();
            const auto row =
                std::find_if(table.begin(), table.end(), [&](const auto& one) { return one.first == name; });
            if (row == table.end()) {
                Blame(node, "unknown attribute " + std::string(name));
            } else if (!std::visit([&](auto member) { return Parse(attribute.value(), out.*member); },
                                   row->second)) {
                Blame(node, std::string(name) + "=\"" + attribute.value() + "\" can't be read");
            }
        }
    }

    static bool Parse(std::string_view text, float& out);
    static bool Parse(std::string_view text, bool& out);
    static bool Parse(std::string_view text, Span& out);
    static bool Parse(std::string_view text, Vec2& out);
    static bool Parse(std::string_view text, Color& out);
    static bool Parse(std::string_view text, std::string& out);
    template <class T>
    static bool Parse(std::string_view text, std::vector<T>& out) {  // divided by spaces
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
