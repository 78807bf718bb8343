#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

class Object;

// Tells what a player in front of the screen sees and reaches of an object.

bool CanBeSeen(const Object* object);
// Returns those of World::FindAll that can be seen, and is much faster.
std::vector<Object*> FindAllSeen(std::string_view path);
Object* FindSeen(std::string_view path);  // Returns the first of them, or null.
// Returns the object's middle, in points.
Vec2 ScreenPosition(const Object* object);
// Returns the text of the object's label, or else of the first label below the object, without markup.
std::string TextOf(const Object* object);
// Returns what the script command `tree` prints after the object's name, such as its text, its picture, and
// whether it is a button.
std::string Description(const Object* object);

// Returns why a finger doesn't reach the object, or an empty text when it does.
std::string Obstacle(const Object* object);
// Returns whether the object ignores touches for the moment, such as on a screen that slides in.
bool IsSliding(const Object* object);
bool IsTyping();  // Returns whether the player is typing into a field.
