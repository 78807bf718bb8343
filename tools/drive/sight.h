#pragma once

#include <string>
#include <string_view>

#include "engine/base/geometry.h"

class Object;

// What somebody in front of the screen would see and reach of an object.

bool CanBeSeen(const Object* object);
Object* FindSeen(std::string_view path);        // the first that can be; its path may begin anywhere
Vec2 PlaceOnScreen(const Object* object);       // its middle
std::string TextOf(const Object* object);       // its own label's or the first one below, without markup
std::string Description(const Object* object);  // what it shows, to stand behind its name

// Why a finger doesn't reach the object; empty when it does.
std::string Obstacle(const Object* object);
bool IsSliding(const Object* object);  // with a group that takes no touch meanwhile
bool TakesText();                      // some field is being typed into
