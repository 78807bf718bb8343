#pragma once

#include <array>
#include <optional>

#include "engine/base/geometry.h"
#include "engine/base/timer.h"
#include "ui/kit/game_listener.h"

class Fighter;
class FightSounds;
class Object;
class TalkBox;
class TraceTarget;

// The speech bubbles of a battle: the hero's short lines, and the taunts of the arcade's boss. Each bubble is
// on the side that is turned away from the other fighter, so that none covers a face or another bubble. The
// hero's bubble changes sides where it wouldn't fit.
class Speech : public GameListener {
public:
    enum Line { Victory, Defeat, Skill, FirstChatter, LineCount = 8 };

    Speech(Object& layer, const Fighter& hero, FightSounds& sounds);

    void Step(float dt);
    void Say(Line line);
    // Says the line for a skill, unless the hero has said it a few seconds ago.
    void SayWithSkill();
    // Puts the bubble beside the hero's head, because a window is above it.
    void SayBelowWindow(Line line);
    void Hide();
    // Shows a taunt beside the boss, other than those that are still shown. Does nothing if all bubbles are
    // in use.
    void Taunt(const Fighter& boss);

    // Selects a line of small talk for the beginning of the next fight.
    void QueueChatter();
    void MaybeQueueChatter();  // Queues a line half of the time.
    void SayQueued();          // Shows the selected line when the hero has appeared.

    void LanguageChanged() override { WriteLines(); }

private:
    struct Bubble {
        // Puts the bubble to the left or right of the speaker. The offset of its tail from the speaker's feet
        // is given for the right, and mirrored for the left.
        void SetPosition(Vec2 offset, bool left) const;

        TalkBox* box = nullptr;
        TraceTarget* trace = nullptr;
        int tauntIndex = 0;  // Index of the text.
    };
    static constexpr int MaxTaunts = 3;

    static Bubble MakeBubble(Object& layer);
    void WriteLines();  // Prepares the texts, so that the fight only has to show them.
    void Say(Line line, Vec2 offset);
    Vec2 OffsetOverFallenHero() const;
    void PositionTaunts() const;

    const Fighter& hero_;
    FightSounds& sounds_;
    const Fighter* boss_ = nullptr;  // The boss that taunts.
    float bossHalfWidth_ = 0;        // Units from the boss's middle to its side.
    std::array<Bubble, LineCount> lines_;
    std::array<Bubble, MaxTaunts> taunts_;  // The bubbles beside the boss.
    std::optional<Line> queued_;
    Timer queuedLineDelay_;
    Timer skillLineCooldown_;
};
