#pragma once

#include <vector>

#include "ui/screens/game_screen.h"
#include "ui/screens/screen_table.h"

// Finds and opens screens by their rows in the table. Features know each other only through this class:
//
//     Screens::Open("Summon", {.jump = eMoveType::GachaTreasure});
//
// If the game has no such screen, Open does nothing and IsOpen returns false.
class Screens {
public:
    static void LoadAll(Object* parent);  // Loads the screen files that the table names.

    static bool Open(ScreenId id, const ScreenArguments& arguments = {});
    static void ForceClose(ScreenId id);
    static bool IsOpen(ScreenId id);
    static bool IsFullScreenOpen();  // True while a screen covers the main layer.

    static GameScreen* Find(ScreenId id);
    // Within a feature: if (auto* bag = Screens::Find<BagScreen>()) bag->Refresh();
    template <class T>
    static T* Find() {
        for (GameScreen* screen : All())
            if (T* found = dynamic_cast<T*>(screen)) return found;
        return nullptr;
    }
    static GameScreen* FindByJump(eMoveType jump);
    static std::vector<GameScreen*> All();  // Returns the loaded screens, the topmost first.

private:
    friend class GameScreen;
    static void Add(GameScreen& screen);
    static void Remove(const GameScreen& screen);
};
