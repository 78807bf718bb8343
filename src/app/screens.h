#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// What a screen offers to the rest of the game. Anything may be left out.
struct ScreenEntry {
    std::function<void(bool first)> localize;  // sets its texts; `first` at the start of the game scene
    std::function<int()> close;                // closes its topmost view and answers that view's code, else 0
    std::function<int()> isOpen;               // the same code, closing nothing
    std::function<void()> prepare;             // the game scene comes up, still behind the cover
    std::function<void()> enter;               // … and the player stands in it: badges, what waited
    std::function<void()> resume;              // the device shows the game again
    std::function<void()> leave;               // the player quits the game
    std::function<void()> oneSecond;
    std::function<void()> oneMinute;
    std::function<void()> fiveMinutes;
    std::function<void()> newDay;
    std::function<bool(int moveType)> jump;  // opens what a banner, a mission or the guide points at
    std::function<void()> open;              // from the main menu or its button on the main screen
    std::function<bool()> badge;             // something in it waits for the player
    std::function<bool()> locked;            // the player hasn't come far enough; `open` then says so
    std::function<void()> leaveBattle;       // asks, or leaves at once, the battle that it began
};

// Every screen of the game scene by its manager's name. Screens register in their Created and leave with
// their scene. Who walks over them (the start-up, the back key, the heartbeat, a change of language, the main
// menu) keeps the order in a table of names of its own; a screen that isn't there is simply skipped.
class Screens {
public:
    using Names = std::span<const char* const>;

    static void Register(std::string name, ScreenEntry screen);
    static void Remove(std::string_view name);
    static const ScreenEntry* Find(std::string_view name);
    static const std::vector<std::pair<std::string, ScreenEntry>>& All();  // in the order of registering

    // Tells those of the named screens that want to hear it, in the order of the names.
    static void Tell(Names names, std::function<void()> ScreenEntry::*what);
    static void Localize(Names names, bool first);
};
