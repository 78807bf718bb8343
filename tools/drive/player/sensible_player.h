#pragma once

#include <functional>
#include <iosfwd>
#include <vector>

#include "tools/drive/player/diary.h"
#include "tools/drive/player/hands.h"
#include "tools/drive/player/purse.h"

struct Habit;

// Plays the game scene as a sensible person would, by touches only: he follows red dots and banners, presses
// what is yellow, and after a defeat looks where the scroll sends him. What he does there: habits.h.
class SensiblePlayer {
public:
    explicit SensiblePlayer(std::ostream& out);

    // Prints how far he is after each minute, and with `tellsAll` the diary. What he has begun he finishes.
    void Play(int minutes, bool tellsAll = false);
    // `night` closes the game, and is true when it has brought him back into it.
    bool Sleep(const std::function<bool()>& night);
    const Diary& GetDiary() const { return diary_; }

private:
    struct Memory {
        double lastVisit = 0;  // who is new has the game to look at first
        int idleVisits = 0;    // in a row, to which a dot had called him
        bool curious = false;
    };

    void LookAround();
    void GoOn();  // after a defeat
    static bool Calls(const Habit& habit);
    void Follow(const Habit& habit, Memory& memory);
    void Tell(bool all);
    void SumUp(int from) const;  // that minute

    std::ostream& out_;
    Hands hands_;
    Diary diary_;
    Purse purse_;
    const char* doing_;
    std::vector<Memory> memories_;  // one a habit
    double lastDefeat_ = -1e9;
    int minutes_ = 0, day_ = 1;
    size_t told_ = 0;  // entries of the diary
};
