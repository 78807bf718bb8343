#pragma once

#include "assets/mixer.h"

enum class BGM;

// The music of a lobby. Until it ends nothing else changes the music, and the fight behind can't be heard.
class LobbyMusic {
public:
    ~LobbyMusic() { End(); }  // the scene may go while the lobby is open

    void Begin(BGM track);
    void End();  // the track plays on until another one is chosen

private:
    bool playing_ = false;
    Hold fight_;
};
