#pragma once

#include <array>
#include <map>
#include <string>

#include "engine/base/big_int.h"
#include "tools/drive/player/virtual_player.h"

// Plays as somebody who does only what the game tells him: he taps the guide's bar, what its hand points at,
// red dots, and the one yellow button of a window. He knows nothing else: where the game leads nowhere he is
// stuck, and his diary says so.
class GuidedPlayer : public VirtualPlayer {
public:
    using VirtualPlayer::VirtualPlayer;

private:
    void LookAround() override;
    void Obey();  // until the open view has nothing more to tell
    bool Tap(const char* lure, const std::string& button);
    bool TapHand();
    bool TapYellow();  // false unless there is exactly one
    bool FollowDot();
    void TakeCard();
    std::array<BigInt, 7> Reached();
    void Watch();  // notes in the diary when he no longer gets on

    std::map<std::string, double> dots_;  // when he last followed each, by its button's path
    std::string yellow_;                  // the button that he pressed last, and how often in a row
    int yellowTaps_ = 0;
    std::array<BigInt, 7> reached_;
    BigInt strongest_;
    double advanced_ = 0;  // when that changed last
    bool stuck_ = false;
    std::string goal_;  // of the guide's step; its bar is away in a battle beside the stages
};
