#include "assets/lobby_music.h"

#include <utility>

#include "assets/sounds.h"
#include "data/records/stages.h"

void LobbyMusic::Begin(BGM track) {
    Sounds::PlayMusic(track);
    Sounds::HoldMusic(true);
    fight_ = Mixer::Silence({Channel::Effects, Channel::Voices});
    playing_ = true;
}

void LobbyMusic::End() {
    fight_.Release();
    if (std::exchange(playing_, false)) Sounds::HoldMusic(false);
}
