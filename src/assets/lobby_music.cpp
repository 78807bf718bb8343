#include "assets/lobby_music.h"

#include "assets/sounds.h"
#include "data/records/stages.h"

void LobbyMusic::Begin(BGM track) {
    Sounds::PlayMusic(track);
    Sounds::HoldMusic(true);
    fight_ = Mixer::SilenceFight();
    playing_ = true;
}

void LobbyMusic::End() {
    fight_.Release();
    if (!playing_) return;
    playing_ = false;
    Sounds::HoldMusic(false);
}
