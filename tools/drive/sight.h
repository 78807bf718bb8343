#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

class Object;

// What somebody in front of the screen would see and reach of an object.

bool CanBeSeen(const Object* object);
// The objects that can be seen of those that World::FindAll finds, and much faster.
std::vector<Object*> FindAllSeen(std::string_view path);
Object* FindSeen(std::string_view path);        // the first one
Vec2 PlaceOnScreen(const Object* object);       // its middle
std::string TextOf(const Object* object);       // its own label's or the first one below, without markup
std::string Description(const Object* object);  // what it shows, to stand behind its name

// Why a finger doesn't reach the object; empty when it does.
std::string Obstacle(const Object* object);
bool IsSliding(const Object* object);  // with a group that takes no touch meanwhile
bool TakesText();                      // some field is being typed into
