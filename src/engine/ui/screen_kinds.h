#pragma once

#include <span>

#include "engine/ui/screen_node.h"

// Everything that a screen file can say, see content/scenes/README.md.
std::span<const ElementKind> ElementKinds();
std::span<const ScreenAttribute> ScreenAttributes();  // in the order in which they are applied
std::span<const ScreenEvent> ScreenEvents();

bool KnownTo(std::string_view kinds, std::string_view kind);
