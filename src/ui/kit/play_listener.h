#pragma once

// Hears what happens to the game as a whole, for as long as it lives. Every screen is one, open or not.
class PlayListener {
public:
    PlayListener();
    PlayListener(const PlayListener&) = delete;
    virtual ~PlayListener();

    virtual void Prepare() {}  // the game scene comes up behind the cover; the store is ready
    virtual void Enter() {}    // the player stands in it
    virtual void EverySecond() {}
    virtual void EveryMinute() {}
    virtual void EveryFiveMinutes() {}
    virtual void NewDay() {}           // the store has been reset for it
    virtual void NewWeek() {}          // after NewDay, on a Monday
    virtual void NewMonth() {}         // after both, on the first
    virtual void LeftAlone() {}        // every second after five minutes without a touch
    virtual void Resume() {}           // the device shows the game again
    virtual void LanguageChanged() {}  // labels with a key follow by themselves

    // PlayListener::TellAll(&PlayListener::NewDay), in the order in which they were made.
    static void TellAll(void (PlayListener::*what)());
};
