#pragma once

#include <array>
#include <string>

#include "engine/base/big_int.h"
#include "tools/drive/player/virtual_player.h"

// Plays as a person who goes only where the game leads him: he taps the guide's bar, what its hand points at,
// and after a defeat one of the shortcuts. On the screens that this opens he does what a sensible player does
// there. Where the game leads nowhere he is stuck, and his diary says so.
class GuidedPlayer : public VirtualPlayer {
public:
    using VirtualPlayer::VirtualPlayer;

private:
    void LookAround() override;
    bool TapShortcut();     // Taps another one after each defeat.
    bool TapGuideTarget();  // Taps what the guide's hand points at.
    void UseScreen();       // Does what there is to do on the open screen, and closes it.
    // Returns the numbers that show the player's progress, such as the last cleared stage.
    std::array<BigInt, 8> Reached();
    void CheckProgress();  // Writes into the diary when the player gets stuck or makes progress again.

    size_t shortcut_ = 0;    // The one for the next defeat.
    double lastBarTap_ = 0;  // The second.
    std::array<BigInt, 8> reached_;
    BigInt highestPower_;      // The highest battle power so far, without boosts.
    double lastProgress_ = 0;  // The second at which the player last made progress.
    bool stuck_ = false;
    // The text of the guide's step. Kept because it is hidden in dungeons and other side battles.
    std::string goal_;
};
