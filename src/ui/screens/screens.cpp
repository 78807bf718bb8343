/*
 * Keeps one slot per table row for the screen loaded for it, and opens, closes and finds screens
 * through these slots. Screens enter and leave by Add and Remove, which only GameScreen can call
 * from outside. A null slot means that the screen isn't loaded, so lookups by id have to allow for
 * it. As the slots follow the table, searches meet the topmost screen first.
 */
#include "ui/screens/screens.h"

#include <algorithm>
#include <cctype>

#include "core/global.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/view_changes.h"

namespace {

std::array<GameScreen*, ScreenTable.size()> screens;  // The index is that of the screen's row in the table.

// Returns the name of the screen's file, such as "screens/player_info" for "PlayerInfo".
std::string FileOf(const ScreenRow& row) {
    std::string file = row.forDevelopers ? "devtools/" : "screens/";
    for (const unsigned char letter : row.name) {
        // The slash test spares the first letter an underscore: "AdBuffs" becomes
        // "screens/ad_buffs".
        if (std::isupper(letter) && !file.ends_with('/')) file += '_';
        file += char(std::tolower(letter));
    }
    return file;
}

template <class Test>
GameScreen* FindFirst(Test test) {
    // Empty slots are skipped here, so a test can take a reference.
    const auto found = std::ranges::find_if(screens, [&](GameScreen* one) { return one && test(*one); });
    return found == screens.end() ? nullptr : *found;
}

}  // namespace

void Screens::LoadAll(Object* parent) {
    for (const ScreenRow& row : ScreenTable) {
        if (row.forDevelopers && !Global::TestMode) continue;
        if (const std::string file = FileOf(row); ScreenFile::Exists(file)) ScreenFile::Load(file, parent);
    }
}

bool Screens::Open(ScreenId id, const ScreenArguments& arguments) {
    GameScreen* screen = Find(id);
    return screen && screen->Open(arguments);
}

void Screens::ForceClose(ScreenId id) {
    if (GameScreen* screen = Find(id)) screen->ForceClose();
}

bool Screens::IsOpen(ScreenId id) {
    const GameScreen* screen = Find(id);
    return screen && screen->IsOpen();
}

bool Screens::IsFullScreenOpen() {
    return FindFirst(
        [](GameScreen& screen) { return screen.IsOpen() && screen.Row().kind == ScreenKind::Full; });
}

GameScreen* Screens::Find(ScreenId id) {
    return screens[id.Index()];
}

GameScreen* Screens::FindByJump(eMoveType jump) {
    return FindFirst([jump](GameScreen& screen) { return screen.Row().jumps.Has(jump); });
}

std::vector<GameScreen*> Screens::All() {
    std::vector<GameScreen*> all(screens.begin(), screens.end());
    // Dropping the empty slots keeps the table's order.
    std::erase(all, nullptr);
    return all;
}

void Screens::Add(GameScreen& screen) {
    screens[ScreenId(screen.Row()).Index()] = &screen;
    ViewChanges::Add();
}

void Screens::Remove(const GameScreen& screen) {
    GameScreen*& entry = screens[ScreenId(screen.Row()).Index()];
    // If another screen of the same row has taken the slot since, it stays registered.
    if (entry == &screen) entry = nullptr;
    ViewChanges::Add();
}
