#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// Where something stands in a screen file.
struct ScreenPlace {
    const std::string* file = nullptr;  // "main.xml"
    int line = 0;
    std::string Text() const;  // "main.xml:12: "
};

// An element of a screen file, as text.
struct ScreenElement {
    struct Attribute {
        std::string name, text;
        ScreenPlace place;
    };
    std::string kind, name;
    std::vector<Attribute> attributes;
    std::vector<ScreenElement> children;
    ScreenPlace place;

    const Attribute* Find(std::string_view name) const;
    void Set(const Attribute& attribute);  // in place of the one of that name
};

// Reads screen files and puts templates, copies and other files where they are asked for.
class ScreenSource {
public:
    ScreenSource(std::string folder, std::vector<std::string>& problems);

    // The root element of scenes/NAME.xml; a damaged file gives false and one more problem.
    bool ReadScene(std::string_view name, ScreenElement& root);
    const ScreenElement* Template(std::string_view name);  // null where there is none

private:
    struct Part {
        ScreenElement written, whole;
        enum { Written, InWork, Whole } state = Written;
    };
    bool ReadFile(const std::string& path, ScreenElement& root);
    void TakeTemplates(ScreenElement& element);
    ScreenElement Whole(const ScreenElement& written);
    void Override(ScreenElement& element, const ScreenElement& written);
    void AddChild(ScreenElement& parent, size_t inherited, const ScreenElement& written);
    void Report(const ScreenPlace& place, const std::string& what);

    std::string folder_;
    std::vector<std::string>& problems_;
    std::map<std::string, Part, std::less<>> templates_;
    std::vector<std::string> reading_;  // scenes, outermost first
};
