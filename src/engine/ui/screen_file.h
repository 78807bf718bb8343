#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

// Screens are files: content/scenes/NAME.xml contains a tree of objects with their order, rectangles and
// widgets. The parts that several screens use are in content/templates/*.xml. See content/scenes/README.md
// for the elements.
class ScreenFile {
public:
    // Builds the whole file below `parent`, binds every component and adds missing parts to Problems(). For a
    // damaged file it returns null and reports file, line and cause.
    static Object* Load(std::string_view name, Object* parent);
    static bool Exists(std::string_view name);

    // Builds a copy of a template, from content/templates or declared in a scene with <template name="…">.
    static Object* MakeFromTemplate(std::string_view name, Object* parent);
    static bool HasTemplate(std::string_view name);

    // Builds and binds an object and everything below it.
    static Object* Build(const ScreenNode& node, Object* parent);

    // The problems of all files loaded so far, such as
    // "main_popups.xml: game/main/popups/goodsPopup/yes: no such child".
    static const std::vector<std::string>& Problems();

    using Factory = std::function<Component*(Object*)>;
    // Lets files name a component, as in <object component="MailScreen">. The factory adds it to the object.
    static void Register(std::string_view name, Factory factory);
    // Sets the folder that contains scenes/ and templates/, and forgets all files read so far. Objects that
    // were built from them must be gone.
    static void SetFolder(std::string contentFolder);
};

// At file scope in a component's .cpp: REGISTER_COMPONENT(MailScreen) lets scene files name it.
#define REGISTER_COMPONENT(Type)                          \
    [[maybe_unused]] static const bool registered##Type = \
        (ScreenFile::Register(#Type, [](Object* object) { return object->Add<Type>(); }), true);
