#pragma once

#include <array>
#include <optional>

class Fighter;
class FightSounds;
class Object;
class TalkBox;

// The speech bubbles of a battle: the hero's short lines, and the taunts of the arcade's boss.
class Speech {
public:
    enum Line { Victory, Defeat, Skill, FirstChatter, LineCount = 8 };

    Speech(Object& layer, const Fighter& hero, FightSounds& sounds);

    void Say(Line line);
    void Hide();
    void Taunt();  // Does nothing if all bubbles for taunts are in use.

    // Selects a line of small talk for the beginning of the next fight.
    void QueueChatter();
    void MaybeQueueChatter();  // Queues a line half of the time.
    void SayQueued();

private:
    FightSounds& sounds_;
    TalkBox* line_;
    std::array<TalkBox*, 3> taunts_;
    std::optional<Line> queued_;
};
