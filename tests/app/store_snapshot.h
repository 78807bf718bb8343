#pragma once

#include <map>
#include <string>

// What the store holds, as text, except for the members that store_snapshot.cpp excludes. The keys are
// "family.number of the member", such as "shop.2". New members of a family are included automatically.
using StoreSnapshot = std::map<std::string, std::string>;

StoreSnapshot TakeStoreSnapshot();
std::string Differences(const StoreSnapshot& before, const StoreSnapshot& after);  // Empty if there are none.
