#pragma once

#include <vector>

#include "ui/screens/game_screen.h"
#include "ui/screens/screen_table.h"

// The screens that are there, by their rows in the table. This is all that one feature knows of another:
//
//     Screens::Open("Summon", {.jump = eMoveType::GachaTreasure});
//
// A screen that isn't there opens nothing and is never open.
class Screens {
public:
    static void LoadAll(Object* parent);  // every row's file in content/scenes/screens/, where there is one

    static bool Open(ScreenId id, const Opening& opening = {});
    static void Shut(ScreenId id);
    static bool IsOpen(ScreenId id);
    static bool HideMainLayer();  // a full one is open

    static GameScreen* Find(ScreenId id);
    // Within a feature: if (auto* bag = Screens::Find<BagScreen>()) bag->Draw();
    template <class T>
    static T* Find() {
        for (GameScreen* screen : All())
            if (T* found = dynamic_cast<T*>(screen)) return found;
        return nullptr;
    }
    static GameScreen* Target(eMoveType jump);
    static std::vector<GameScreen*> All();  // from the topmost down

private:
    friend class GameScreen;
    static void Add(GameScreen& screen);
    static void Remove(const GameScreen& screen);
};
