#pragma once

#include <array>
#include <optional>

#include "engine/base/geometry.h"
#include "engine/base/timer.h"
#include "ui/kit/play_listener.h"

class Fighter;
class FightSounds;
class Object;
class TalkBox;
class TraceTarget;

// The bubbles of a battle: the hero's short lines, and the taunts of the arcade's boss. Each speaks on the
// side that is turned away from the other, so that no bubble lies on a face or on another bubble.
class Speech : public PlayListener {
public:
    enum Line { Victory, Defeat, Skill, FirstChatter, Lines = 8 };

    Speech(Object& layer, const Fighter& hero, FightSounds& sounds);

    void Step(float dt);
    void Say(Line line);
    void SayWithSkill();             // nothing for some seconds after the last time
    void SayBelowWindow(Line line);  // beside his head, as a window has the room over it
    void Hide();
    // Shows a taunt beside the boss, never the same one twice at once. Does nothing while all bubbles are
    // taken.
    void Taunt(const Fighter& boss);

    // Chatter is said as the next fight begins.
    void QueueChatter();
    void MaybeQueueChatter();  // every other time
    void SayQueued();          // once the entering hero has grown

    void LanguageChanged() override { WriteLines(); }

private:
    struct Bubble {
        void Place(Vec2 way, bool left) const;  // from the speaker's feet, and leaning to that side

        TalkBox* box = nullptr;
        TraceTarget* trace = nullptr;
        int taunt = 0;  // that it shows, by number
    };
    static constexpr int Stands = 3;

    static Bubble Make(Object& layer);
    void WriteLines();  // the hero's, ahead, so that the fight only shows them
    void Say(Line line, Vec2 way);
    Vec2 OverFallen() const;
    void PlaceTaunts() const;

    const Fighter& hero_;
    FightSounds& sounds_;
    const Fighter* boss_ = nullptr;  // that taunts
    float besideBoss_ = 0;           // from its middle
    std::array<Bubble, Lines> lines_;
    std::array<Bubble, Stands> stands_;  // beside the boss
    std::optional<Line> queued_;
    Timer breath_;   // before the queued line
    Timer silence_;  // after the words to a skill
};
