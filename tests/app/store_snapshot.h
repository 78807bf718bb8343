#pragma once

#include <map>
#include <string>

// What the store holds, as text, except for what store_snapshot.cpp leaves out. The keys are "family.number
// of the member", such as "shop.2", and "strength" for the hero's stats. New members of a family are included
// automatically.
using StoreSnapshot = std::map<std::string, std::string>;

StoreSnapshot TakeStoreSnapshot();
std::string Differences(const StoreSnapshot& before, const StoreSnapshot& after);  // Empty if there are none.
