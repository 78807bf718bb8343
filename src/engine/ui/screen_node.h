#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"
#include "engine/ui/handlers.h"
#include "engine/ui/screen_source.h"

// The text of an attribute, read.
struct ScreenValue {
    std::array<float, 4> numbers{};  // a flag is 0 or 1, a word its place among the words that are allowed
    size_t count = 0;
    std::string text;

    float Number() const { return numbers[0]; }
    bool Flag() const { return numbers[0] != 0; }
    int Word() const { return int(numbers[0]); }
    Vec2 Pair() const { return {numbers[0], numbers[1]}; }
    Color Tint() const { return {numbers[0], numbers[1], numbers[2], numbers[3]}; }
};

// What an attribute does to an object.
struct ScreenAttribute {
    enum Type { Number, Pair, Numbers, Flag, Word, Tint, Text, Picture, Figure };
    std::string_view name;
    std::string_view kinds;  // the elements that know it, divided by blanks; empty: all
    Type type;
    void (*apply)(Object& object, const ScreenValue& value);
    std::string_view words = {};  // that may stand there

    bool Read(const std::string& text, ScreenValue& value) const;
};

// What kind of object an element makes.
struct ElementKind {
    std::string_view name;
    void (*make)(Object& object);
    // The default place. Native: as large as its picture.
    enum Place { Fills, Centered, Native, Plain } place;
};

// What a widget calls and the file directs.
struct ScreenEvent {
    std::string_view name, kinds;
    void (*connect)(Object& object, Handler handler);
};

// One object of a screen file, read and checked, ready to be built any number of times.
struct ScreenNode {
    std::string name;
    ScreenPlace place;
    const ElementKind* kind = nullptr;
    bool active = true, enabled = true;
    int layer = -1;       // as its parent
    bool framed = false;  // has a rectangle also where its parent has none
    bool native = false;  // takes the size of its picture
    Placement rectangle;
    Vec3 position;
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
        ScreenPlace place;
    };
    std::vector<Call> calls;
    struct Given {  // set.NAME
        std::string name, text;
        ScreenPlace place;
        mutable bool taken = false;
    };
    std::vector<std::string> components;
    std::vector<Given> given;
    std::vector<ScreenNode> children;

    ScreenNode() = default;
    ScreenNode(const ScreenElement& element, std::vector<std::string>& problems);

private:
    void ReadPlace(const ScreenElement& element, std::vector<std::string>& problems);
    void ReadAttribute(const ScreenElement::Attribute& attribute, std::vector<std::string>& problems);
};
