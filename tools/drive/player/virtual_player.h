#pragma once

#include <functional>
#include <iosfwd>
#include <map>
#include <string>

#include "tools/drive/player/diary.h"
#include "tools/drive/player/hands.h"
#include "tools/drive/player/purse.h"

// Plays the game scene by touches only, and keeps a diary. A subclass decides what the player does when he
// looks at the screen.
class VirtualPlayer {
public:
    explicit VirtualPlayer(std::ostream& out);
    virtual ~VirtualPlayer() = default;

    // Prints his progress after each minute, and with `tellsAll` the diary. He finishes what he has begun.
    void Play(int minutes, bool tellsAll = false);
    // `night` closes the game and returns true when it runs again.
    bool Sleep(const std::function<bool()>& night);
    const Diary& GetDiary() const { return diary_; }

protected:
    static constexpr const char* Fighting = "fights on the stages";

    virtual void LookAround() = 0;

    Hands hands_;
    Diary diary_;
    const char* doing_ = Fighting;

private:
    void Tell(bool all);
    void SumUp(int from) const;  // prints what has happened since that minute

    std::string TellTime();  // what he has spent it on since this was last asked

    std::ostream& out_;
    Purse purse_;
    double glanced_ = 0;                     // when he last looked
    std::map<std::string, double> seconds_;  // by deed
    int minutes_ = 0, day_ = 1;
    size_t told_ = 0;  // entries of the diary
};
