/*
 * Turns the attributes of one XML element into typed values and reports to the XmlFile what is
 * missing, malformed or left over. Reading goes on after an error, so a caller has to look at the
 * file's error once the element is destroyed, because the destructor makes the last check.
 */
#pragma once

#include <cmath>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "engine/xml_file.h"

// Reads one element of a skill's file. Each attribute is removed when it is read; one that remains at the end
// is an error.
class SkillElement {
public:
    SkillElement(XmlFile& file, pugi::xml_node node) : file_(file), node_(node) {}
    // A copy would have its own destructor, which would report attributes that the original has
    // yet to read.
    SkillElement(const SkillElement&) = delete;
    ~SkillElement() {
        if (const pugi::xml_attribute unread = node_.first_attribute())
            ReportError("<" + std::string(node_.name()) + "> has no attribute " + unread.name());
    }

    // Returns false and keeps the value if the attribute is missing.
    template <class T>
    bool Read(const char* name, T& value) {
        const pugi::xml_attribute attribute = node_.attribute(name);
        if (!attribute) return false;
        // A malformed value still counts as read: the result is true, so that ReadRequired doesn't
        // also call the attribute missing.
        if (!Parse(attribute.value(), value))
            ReportError(std::string(name) + "=\"" + attribute.value() + "\" can't be read");
        node_.remove_attribute(attribute);
        return true;
    }
    template <class T>
    void ReadRequired(const char* name, T& value) {
        if (!Read(name, value))
            ReportError("<" + std::string(node_.name()) + "> needs the attribute " + name);
    }
    template <class T>
    bool ReadChoice(const char* name, T& value,
                    std::initializer_list<std::pair<std::string_view, T>> choices) {
        std::string word, known;
        if (!Read(name, word)) return false;
        for (const auto& [choice, meaning] : choices) {
            if (choice == word) return value = meaning, true;
            known += " " + std::string(choice);
        }
        ReportError(std::string(name) + "=\"" + word + "\" is none of:" + known);
        return true;
    }
    void Require(bool condition, std::string_view error) {
        if (!condition) ReportError(error);
    }
    void ReportError(std::string_view error) { file_.ReportError(node_, error); }

private:
    template <class T>
    static bool Parse(std::string_view text, T& value) {
        return XmlFile::Parse(text, value);
    }
    // Whole numbers go through float: "3.5" fails, and the limit of 1e9, which also stops
    // infinity, keeps the conversion within the range of int.
    static bool Parse(std::string_view text, int& value) {
        float number = 0;
        if (!XmlFile::Parse(text, number) || number != std::floor(number) || std::abs(number) > 1e9f)
            return false;
        value = int(number);
        return true;
    }

    XmlFile& file_;
    pugi::xml_node node_;
};
