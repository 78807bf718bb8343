#pragma once

#include <span>

#include "engine/ui/screen_node.h"

// The elements, attributes and events of screen files, see content/scenes/README.md.
std::span<const ElementKind> ElementKinds();
std::span<const ScreenAttribute> ScreenAttributes();  // Sorted in the order in which they are applied.
std::span<const ScreenEvent> ScreenEvents();

// Returns whether a list of words, separated by spaces, contains this word. An empty list contains all words.
bool ContainsWord(std::string_view words, std::string_view word);
