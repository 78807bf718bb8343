#pragma once

#include <iosfwd>
#include <vector>

#include "tools/drive/player/virtual_player.h"

struct Habit;

// Plays as a sensible person would: he follows red dots and banners, presses what is yellow, and after a
// defeat looks where the scroll sends him. What he does there: habits.h.
class SensiblePlayer : public VirtualPlayer {
public:
    explicit SensiblePlayer(std::ostream& out);

private:
    struct Memory {
        double lastVisit = 0;  // 0: even the first visit comes after the pause
        int idleVisits = 0;    // in a row, to which a dot had called him
        bool curious = false;  // after a defeat, or as he has found its dot in the menu
    };

    void LookAround() override;
    bool HasGrown() const;  // since his last defeat
    void GoOn();
    void LookIntoMenu();
    static bool Calls(const Habit& habit);
    void Follow(const Habit& habit, Memory& memory);

    std::vector<Memory> memories_;  // one a habit
    double lastLookIntoMenu_ = 0;
};
