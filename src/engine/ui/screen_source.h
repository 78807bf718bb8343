#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// A line of a screen file, for messages about problems.
struct SourceLocation {
    const std::string* file = nullptr;  // "main.xml"
    int line = 0;
    std::string Text() const;  // "main.xml:12: "
};

// An element of a screen file, as text.
struct ScreenElement {
    struct Attribute {
        std::string name, text;
        SourceLocation location;
    };
    std::string kind;  // The tag, such as "object".
    std::string name;  // The attribute "name", which isn't among `attributes`.
    std::vector<Attribute> attributes;
    std::vector<ScreenElement> children;
    SourceLocation location;

    const Attribute* Find(std::string_view name) const;
    void Set(const Attribute& attribute);  // Replaces the attribute of this name, or adds it.
};

// Reads screen files and inserts the templates, copies and other files that they use.
class ScreenSource {
public:
    ScreenSource(std::string folder, std::vector<std::string>& problems);

    // Reads the root element of scenes/NAME.xml. Adds a problem and returns false if the file is missing or
    // damaged.
    bool ReadScene(std::string_view name, ScreenElement& root);
    const ScreenElement* FindTemplate(std::string_view name);  // Returns null if there is none.

private:
    struct TemplateEntry {
        ScreenElement source, expanded;
        enum { Unexpanded, Expanding, Expanded } state = Unexpanded;
    };
    bool ReadFile(const std::string& path, ScreenElement& root);
    void ExtractTemplates(ScreenElement& element);
    ScreenElement Expand(const ScreenElement& source);
    void Override(ScreenElement& element, const ScreenElement& source);
    void AddChild(ScreenElement& parent, size_t inheritedCount, const ScreenElement& source);
    void Report(const SourceLocation& location, const std::string& problem);

    std::string folder_;
    std::vector<std::string>& problems_;
    std::map<std::string, TemplateEntry, std::less<>> templates_;
    std::vector<std::string> openScenes_;  // Scenes that are being read, outermost first.
};
