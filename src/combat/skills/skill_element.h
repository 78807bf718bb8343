#pragma once

#include <cmath>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "engine/authored_file.h"

// Reads one element of a skill's file. Each attribute is removed when it is read; one that remains at the end
// is an error.
class SkillElement {
public:
    SkillElement(AuthoredFile& file, pugi::xml_node node) : file_(file), node_(node) {}
    SkillElement(const SkillElement&) = delete;
    ~SkillElement() {
        if (const pugi::xml_attribute unread = node_.first_attribute())
            Blame("<" + std::string(node_.name()) + "> has no attribute " + unread.name());
    }

    // Returns false and keeps the value if the attribute is missing.
    template <class T>
    bool Take(const char* name, T& value) {
        const pugi::xml_attribute attribute = node_.attribute(name);
        if (!attribute) return false;
        if (!Parse(attribute.value(), value))
            Blame(std::string(name) + "=\"" + attribute.value() + "\" can't be read");
        node_.remove_attribute(attribute);
        return true;
    }
    template <class T>
    void Need(const char* name, T& value) {
        if (!Take(name, value)) Blame("<" + std::string(node_.name()) + "> needs " + name);
    }
    template <class T>
    bool Choose(const char* name, T& value, std::initializer_list<std::pair<std::string_view, T>> choices) {
        std::string word, known;
        if (!Take(name, word)) return false;
        for (const auto& [choice, meaning] : choices) {
            if (choice == word) return value = meaning, true;
            known += " " + std::string(choice);
        }
        Blame(std::string(name) + "=\"" + word + "\" is none of:" + known);
        return true;
    }
    void Check(bool condition, std::string_view error) {
        if (!condition) Blame(error);
    }
    void Blame(std::string_view error) { file_.Blame(node_, error); }

private:
    template <class T>
    static bool Parse(std::string_view text, T& value) {
        return AuthoredFile::Parse(text, value);
    }
    static bool Parse(std::string_view text, int& value) {
        float number = 0;
        if (!AuthoredFile::Parse(text, number) || number != std::floor(number) || std::abs(number) > 1e9f)
            return false;
        value = int(number);
        return true;
    }

    AuthoredFile& file_;
    pugi::xml_node node_;
};
