#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

// Screens are files: content/scenes/NAME.xml holds a tree of objects with their order, rectangles and
// widgets, and content/templates/*.xml parts that several screens use. See content/scenes/README.md for the
// elements.
class ScreenFile {
public:
    // Builds the whole file below `parent`, binds every component and adds what is missing to Problems().
    // A damaged file gives null and an error that names file, line and cause.
    static Object* Load(std::string_view name, Object* parent);
    static bool Exists(std::string_view name);

    // A copy of a template: one of content/templates, or one that a scene declares with <template name="…">.
    static Object* Make(std::string_view name, Object* parent);
    static bool HasTemplate(std::string_view name);

    // An object and all below it, built from its part of a file and bound. Object::Copy ends here.
    static Object* Build(const ScreenNode& node, Object* parent);

    // What was missing in the files loaded so far: "main.xml: popups/goodsPopup/yes: no such child".
    static const std::vector<std::string>& Problems();

    // Components that files may name: <object component="MailScreen">.
    using Factory = std::function<Component*(Object*)>;
    static void Register(std::string_view name, Factory factory);
    static void SetFolder(std::string contentFolder);  // forgets all files; no object of theirs may live on
};

// At file scope in a component's .cpp: REGISTER_COMPONENT(MailScreen) lets scene files name it.
#define REGISTER_COMPONENT(Type)                          \
    [[maybe_unused]] static const bool registered##Type = \
        (ScreenFile::Register(#Type, [](Object* object) { return object->Add<Type>(); }), true);
