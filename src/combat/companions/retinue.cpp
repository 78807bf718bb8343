/*
 * Gives a hero's followers their figures and sends them on and off the field with him. Join builds
 * the dresser and the list of followers, which everything else relies on; FollowPlayer then keeps
 * to the player's choices, while Show takes an opponent's. In Step, a change from absent to
 * present summons the followers, and the pets share one answer on whether to move.
 */
#include "combat/companions/retinue.h"

#include <algorithm>
#include <span>

#include "combat/companions/follower.h"
#include "combat/fighters/fighter.h"
#include "data/records/pvp.h"
#include "engine/scene/object.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "store/families/robots.h"
#include "store/rows.h"

namespace {

std::string PetFigure(int id) {
    return id > 0 ? Figures::Pet(id) : "";
}

}  // namespace

void Retinue::Join(Fighter& hero) {
    hero_ = &hero;
    dresser_.emplace(hero.Skeleton());
    if (Object* group = ScreenFile::Make("Followers", hero.object->Parent()))
        followers_ = group->All<Follower>();
    for (Follower* follower : followers_) follower->Follow(hero);
}

void Retinue::FollowPlayer() {
    dresser_->FollowPlayer();
    pets_ = Changes::Listen(Change::WornPets, [this](int) { ShowPlayersPets(); });
    robots_ = Changes::Listen(Change::Robots, [this](int) { ShowPlayersGuardian(); });
    ShowPlayersPets();
    ShowPlayersGuardian();
}

void Retinue::ShowPlayersPets() {
    const auto pets = PresetOf(DataHandler::PlayData->petPresets, DataHandler::PlayData->usePetPreset);
    for (size_t i = 0; i < pets.size() && i + 1 < followers_.size(); ++i)
        followers_[i]->Become(PetFigure(pets[i]));
}

void Retinue::ShowPlayersGuardian() {
    const cPlayRobot* newest = DataHandler::GetNewestRobot();
    // Without a robot that the player has, the last follower keeps the figure it had.
    if (newest && newest->have && !followers_.empty())
        followers_.back()->Become(Figures::Guardian(newest->type, newest->lv));
}

// The server sends only the first pet of an opponent, and neither masks nor robots.
void Retinue::Show(const dPvpSpec& opponent) {
    dresser_->Wear({.outfit = opponent.costumeView, .weapon = opponent.weaponView});
    if (!followers_.empty()) followers_.front()->Become(PetFigure(opponent.petMain));
}

void Retinue::Summon() {
    for (Follower* follower : followers_) follower->Summon();
}

void Retinue::Step(float dt) {
    const bool dismissed = away.Any() || !hero_->object->ActiveSelf() || hero_->Doing() == Activity::WarpOut;
    // gone_ starts out true, so the first step with the hero present already summons them.
    const bool returns = gone_ && !dismissed;
    gone_ = dismissed;
    if (returns) Summon();
    // All pets move together, since one might otherwise come to where another still stands.
    const auto pets = std::span(followers_).first(followers_.empty() ? 0 : followers_.size() - 1);
    // Asked before any follower steps, so a pet that moves first can't change the answer for the
    // next one.
    const bool petsShouldMove = std::ranges::any_of(pets, &Follower::LeftBehind);
    for (Follower* follower : followers_) {
        if (dismissed) follower->Dismiss();
        // If one of three pets is left behind, all three are told to move, while the guardian, as
        // the last, goes by its own answer.
        follower->Step(dt, follower == followers_.back() ? follower->LeftBehind() : petsShouldMove);
    }
}
