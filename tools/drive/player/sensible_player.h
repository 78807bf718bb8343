#pragma once

#include <iosfwd>
#include <vector>

#include "tools/drive/player/virtual_player.h"

struct Habit;

// Plays as a sensible person would: he follows red dots and banners, and looks now and then, more often after
// a defeat, into the screens that make him stronger. habits.h lists what he does on each screen.
class SensiblePlayer : public VirtualPlayer {
public:
    explicit SensiblePlayer(std::ostream& out);

private:
    struct Memory {
        double lastVisit = 0;  // Starts at 0, so that the habit's pause passes before the first visit, too.
        int idleVisits = 0;    // How often in a row a dot called him and there was nothing to do.
        bool curious = false;  // Whether the menu showed a dot.
    };

    void LookAround() override;
    bool HasGrown() const;  // Returns whether he is clearly stronger than at his last defeat.
    void GoToNextStage();
    void LookIntoMenu();
    static bool IsDue(const Habit& habit);
    void PerformHabit(const Habit& habit, Memory& memory);

    std::vector<Memory> memories_;  // One for each habit.
    double lastLookIntoMenu_ = 0;
};
