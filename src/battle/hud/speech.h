#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/base/geometry.h"

class Object;
class TalkBox;

// The bubbles of a battle: the hero's short lines, and the taunts of the arcade's boss.
class Speech {
public:
    enum Line { Victory, Defeat, Skill, FirstChatter, Lines = 8 };

    Speech(Object& layer, Object& hero);

    void Prepare();  // writes the hero's lines in the player's language, so that the fight only shows them
    void Say(Line line);
    void Hide();
    void Taunt();  // beside the field's middle; nothing while all bubbles are taken

    // Chatter is said as the next fight begins.
    void QueueChatter();
    void MaybeQueueChatter();  // every other time
    void SayQueued();

private:
    Vec2 PlaceToTaunt() const;

    std::array<TalkBox*, Lines> lines_{};
    std::vector<TalkBox*> stands_;
    std::optional<Line> queued_;
};
