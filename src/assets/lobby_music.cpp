#include "assets/lobby_music.h"

#include <utility>

#include "assets/sounds.h"

void LobbyMusic::Begin(BGM track) {
    Sounds::PlayMusic(static_cast<int>(track));
    Sounds::HoldMusic(true);
    fight_ = Mixer::Silence({Channel::Effects, Channel::Voices});
    playing_ = true;
}

void LobbyMusic::End() {
    fight_.Release();
    if (std::exchange(playing_, false)) Sounds::HoldMusic(false);
}
