#pragma once

#include <functional>
#include <iosfwd>
#include <map>
#include <string>

#include "tools/drive/player/diary.h"
#include "tools/drive/player/hands.h"
#include "tools/drive/player/purse.h"

// Plays the game scene by touches and keys only, and keeps a diary. A subclass decides what the player does
// when he looks at the screen.
class VirtualPlayer {
public:
    explicit VirtualPlayer(std::ostream& out);
    virtual ~VirtualPlayer() = default;

    // Prints the player's progress after each minute, and with `printsDiary` the whole diary. He finishes
    // what he has begun, so it may take a little longer.
    void Play(int minutes, bool printsDiary = false);
    // Begins the player's next day. `restart` closes the game and returns true when it runs again; otherwise
    // Sleep returns false.
    bool Sleep(const std::function<bool()>& restart);
    const Diary& GetDiary() const { return diary_; }

protected:
    static constexpr const char* Fighting = "fights on the stages";

    virtual void LookAround() = 0;
    void TapBattleButtons();  // Takes cards in a battle outside the stages, and leaves it when it is over.

    Hands hands_;
    Diary diary_;
    const char* activity_ = Fighting;

private:
    // Prints the entries since the last call. Without `all`, prints only those with the mood Trouble.
    void PrintDiary(bool all);
    // Prints what has happened since the minute `from`, and the longest times in the whole game without
    // anything new or good.
    void PrintSummary(int from) const;
    std::string DescribeTime();  // Describes on what the time was spent since the last call.

    std::ostream& out_;
    Purse purse_;
    std::map<std::string, double> secondsByActivity_;
    double countedSeconds_ = 0;  // The playing time that `secondsByActivity_` has counted so far.
    int minutes_ = 0, day_ = 1;
    size_t nextEntry_ = 0;  // The index of the entry with which the next PrintDiary begins.
};
