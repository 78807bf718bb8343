/*
 * Holds the music and the fight's silence between Begin and End, which unlocks the music only
 * after a Begin, because the destructor calls it too.
 */
#include "assets/lobby_music.h"

#include "assets/sounds.h"
#include "data/records/stages.h"

void LobbyMusic::Begin(BGM track) {
    Sounds::PlayMusic(track);
    Sounds::LockMusic(true);
    fightMute_ = Mixer::SilenceFight();
    musicLocked_ = true;
}

void LobbyMusic::End() {
    fightMute_.Release();
    if (!musicLocked_) return;
    musicLocked_ = false;
    Sounds::LockMusic(false);
}
