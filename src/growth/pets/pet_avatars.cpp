/*
 * Keeps one avatar per slot in step with the pet ids it is given, and lets the avatars pose in
 * turn while the component is shown. The stored ids tell Show what has changed and PlayHop which
 * figure to move.
 */
#include "growth/pets/pet_avatars.h"

#include "assets/looks/avatar.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PetAvatars)

namespace {

constexpr double SecondsBetweenPoses = 1.7;

}  // namespace

void PetAvatars::Bind(Binder& bind) {
    bind.Parts("", figures_);
    for (Avatar* figure : figures_) figure->ShowFigure({});
}

void PetAvatars::Shown() {
    playing_ = PlayInTurn();
}

void PetAvatars::Show(std::array<int, SlotCount> pets) {
    for (size_t n = 0; n < SlotCount; ++n) {
        // PetsPanel passes its set at each draw. Without this check, every draw would make all
        // pets hop.
        if (petIds_[n] == pets[n]) continue;
        petIds_[n] = pets[n];
        figures_.at(n)->ShowFigure(pets[n] > 0 ? Figures::Pet(pets[n]) : std::string());
        figures_[n]->Play(Avatar::Gesture::Hop);
    }
}

void PetAvatars::PlayHop(int pet) {
    for (size_t n = 0; n < SlotCount; ++n)
        if (petIds_[n] == pet) figures_.at(n)->Play(Avatar::Gesture::Hop);
}

Routine PetAvatars::PlayInTurn() {
    // Runs until Hidden stops it, with turns 0, 1, 2, 0 and so on.
    for (size_t turn = 0;; turn = (turn + 1) % SlotCount) {
        co_await RealSeconds(SecondsBetweenPoses);
        figures_.at(turn)->Play(Avatar::Gesture::Pose);
    }
}
