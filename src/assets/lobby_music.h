#pragma once

#include "assets/mixer.h"

enum class BGM;

// Plays the music of a screen that lies over the fight, such as the guild or Horde Night. Until End, nothing
// else can change the music, and the fight behind is silent.
class LobbyMusic {
public:
    ~LobbyMusic() { End(); }  // The scene may end while the lobby is open.

    void Begin(BGM track);
    void End();  // The track plays on until another one is chosen.

private:
    bool musicLocked_ = false;
    Hold fightMute_;
};
