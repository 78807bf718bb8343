#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"
#include "engine/ui/handlers.h"
#include "engine/ui/screen_source.h"

// The value of an attribute.
struct ScreenValue {
    std::array<float, 4> numbers{};  // A flag is 0 or 1, a word its index in ScreenAttribute::words.
    size_t count = 0;
    std::string text;

    float Number() const { return numbers[0]; }
    bool Flag() const { return numbers[0] != 0; }
    int Word() const { return int(numbers[0]); }
    Vec2 ToVec2() const { return {numbers[0], numbers[1]}; }
    Color ToColor() const { return {numbers[0], numbers[1], numbers[2], numbers[3]}; }
};

// An attribute of a screen file, and what it changes in an object.
struct ScreenAttribute {
    enum Type { Number, Pair, Numbers, Flag, Word, Tint, Text, Picture, Figure };
    std::string_view name;
    std::string_view kinds;  // The elements that have it, separated by spaces. If empty, all have it.
    Type type;
    void (*apply)(Object& object, const ScreenValue& value);
    std::string_view words = {};  // The values of a Word, separated by spaces.

    bool Read(const std::string& text, ScreenValue& value) const;
};

// An element of a screen file, and the components that it gives its object.
struct ElementKind {
    std::string_view name;
    void (*make)(Object& object);
    // Where the object lies if the file doesn't say it.
    enum DefaultPlacement { FillsParent, Centered } placement;
};

// An event of a widget, for which a file can name a handler.
struct ScreenEvent {
    std::string_view name, kinds;
    void (*connect)(Object& object, Handler handler);
};

// One object of a screen file, read and checked. It can be built any number of times.
struct ScreenNode {
    std::string name;
    SourceLocation location;
    const ElementKind* kind = nullptr;
    bool active = true, enabled = true;
    int layer = -1;             // -1: the parent's layer.
    bool hasRectangle = false;  // The object has a rectangle even if its parent has none.
    bool takesPictureSize = false;
    Placement placement;
    Vec3 position;  // Used for objects without a rectangle. All others take only its z.
    float rotation = 0;
    Vec2 scale{1, 1};

    struct Setting {
        const ScreenAttribute* attribute;
        ScreenValue value;
    };
    std::vector<Setting> settings;
    struct Call {
        const ScreenEvent* event;
        std::string handler;
        SourceLocation location;
    };
    std::vector<Call> calls;
    struct ComponentSetting {  // An attribute set.NAME.
        std::string name, text;
        SourceLocation location;
        mutable bool used = false;  // True once a component has read it.
    };
    std::vector<std::string> components;
    std::vector<ComponentSetting> componentSettings;
    std::vector<ScreenNode> children;

    ScreenNode() = default;
    ScreenNode(const ScreenElement& element, std::vector<std::string>& problems);

private:
    void ReadRectangle(const ScreenElement& element, std::vector<std::string>& problems);
    void ReadAttribute(const ScreenElement::Attribute& attribute, std::vector<std::string>& problems);
};
