#pragma once

#include <array>
#include <map>
#include <string>

#include "engine/base/big_int.h"
#include "tools/drive/player/virtual_player.h"

// Plays as a person who does only what the game tells him: he taps the guide's bar, what its hand points at,
// red dots, and the one yellow button of a window. Where the game leads nowhere he is stuck, and his diary
// says so.
class GuidedPlayer : public VirtualPlayer {
public:
    using VirtualPlayer::VirtualPlayer;

private:
    void LookAround() override;
    void FollowHints();  // Follows hand, yellow buttons and dots until the open view shows none.
    bool Tap(const char* reason, const std::string& button);
    bool TapGuideTarget();  // Taps what the guide's hand points at.
    bool TapYellow();       // Returns false unless exactly one yellow button can be tapped.
    bool FollowDot();
    void TakeCard();
    // Returns the numbers that show the player's progress, such as the last cleared stage.
    std::array<BigInt, 7> Reached();
    void CheckProgress();  // Writes into the diary when the player gets stuck or makes progress again.

    std::map<std::string, double> dots_;  // By the button's path, the second of its last tap.
    std::string yellow_;                  // The yellow button that was tapped last.
    int yellowTaps_ = 0;                  // How often in a row it was tapped.
    std::array<BigInt, 7> reached_;
    BigInt highestPower_;      // The highest battle power so far.
    double lastProgress_ = 0;  // The second at which the player last made progress.
    bool stuck_ = false;
    // The text of the guide's step. Kept because it is hidden in dungeons and other side battles.
    std::string goal_;
};
