#pragma once

// The base of objects that are notified of events of the whole game. Every screen is one, open or not.
class GameListener {
public:
    GameListener();
    GameListener(const GameListener&) = delete;
    virtual ~GameListener();

    virtual void Prepare() {}      // The game scene and the store are loaded, but the screen is still black.
    virtual void GameEntered() {}  // The cover is gone, and the player can play.
    virtual void EverySecond() {}
    virtual void EveryMinute() {}
    // Called five minutes after the last save, and then every second until the next save begins.
    virtual void EveryFiveMinutes() {}
    virtual void NewDay() {}  // The store has been reset for the day.
    // Called every second after five minutes without input, until the sleep screen opens.
    virtual void EveryIdleSecond() {}
    virtual void Resume() {}           // The game is in the foreground again.
    virtual void LanguageChanged() {}  // Labels with a text key change by themselves.

    // Calls all listeners in the order of their creation: GameListener::NotifyAll(&GameListener::NewDay).
    static void NotifyAll(void (GameListener::*event)());
};
