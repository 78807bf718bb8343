/*
 * Keeps the registered screens in one list and calls their optional functions by name. Names
 * without a screen and screens without the function are passed over.
 */
#include "app/screens.h"

#include <algorithm>

namespace {

using Entry = std::pair<std::string, ScreenEntry>;

std::vector<Entry>& Entries() {
    // Built on first use, so registering doesn't depend on the order in which static objects are
    // made.
    static std::vector<Entry> entries;
    return entries;
}

}  // namespace

void Screens::Register(std::string name, ScreenEntry screen) {
    // A name stays unique; registering it again moves it to the end.
    Remove(name);
    Entries().emplace_back(std::move(name), std::move(screen));
}

void Screens::Remove(std::string_view name) {
    std::erase_if(Entries(), [name](const Entry& entry) { return entry.first == name; });
}

const ScreenEntry* Screens::Find(std::string_view name) {
    const auto found = std::ranges::find(Entries(), name, &Entry::first);
    // Points into the list, so don't keep it across Register or Remove.
    return found == Entries().end() ? nullptr : &found->second;
}

const std::vector<Entry>& Screens::All() {
    return Entries();
}

// What is called is a copy: a screen may leave while it is told.
void Screens::Tell(Names names, std::function<void()> ScreenEntry::*what) {
    for (const char* name : names)
        if (const ScreenEntry* screen = Find(name))
            if (const auto call = screen->*what) call();
}

void Screens::Localize(Names names, bool first) {
    for (const char* name : names)
        if (const ScreenEntry* screen = Find(name))
            if (const auto call = screen->localize) call(first);
}
