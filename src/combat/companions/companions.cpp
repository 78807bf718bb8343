/*
 * Ties a hero's clothes and followers to what is equipped and to whether he is present. Join comes
 * first, since it creates the dresser and the list of followers that the rest works with; then
 * FollowPlayer or ShowOpponent picks the figures. Step compares this frame with the last one to
 * notice when the hero returns, and moves the followers.
 */
#include "combat/companions/companions.h"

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

void Companions::Join(Fighter& hero) {
    hero_ = &hero;
    dresser_.emplace(hero.Skeleton());
    if (Object* group = ScreenFile::MakeFromTemplate("Followers", hero.object->Parent()))
        followers_ = group->GetAll<Follower>();
    for (Follower* follower : followers_) follower->SetHero(hero);
}

void Companions::FollowPlayer() {
    dresser_->FollowPlayer();
    petChanges_ = Changes::Listen(Change::EquippedPets, [this](int) { ShowPlayersPets(); });
    robotChanges_ = Changes::Listen(Change::Robots, [this](int) { ShowPlayersRobot(); });
    ShowPlayersPets();
    ShowPlayersRobot();
}

void Companions::ShowPlayersPets() {
    const auto pets = PresetOf(DataHandler::PlayData->petPresets, DataHandler::PlayData->usePetPreset);
    // The last follower is left for the robot: with four followers, at most three pets are shown
    // and further ones are passed over.
    for (size_t i = 0; i < pets.size() && i + 1 < followers_.size(); ++i)
        followers_[i]->SetFigure(PetFigure(pets[i]));
}

void Companions::ShowPlayersRobot() {
    const cPlayRobot* newest = DataHandler::GetNewestRobot();
    if (newest && newest->have && !followers_.empty())
        followers_.back()->SetFigure(Figures::Robot(newest->type, newest->lv));
}

// The server sends only the first pet of an opponent, and neither masks nor robots.
void Companions::ShowOpponent(const dPvpSpec& opponent) {
    dresser_->Wear({.outfit = opponent.costumeView, .weapon = opponent.weaponView});
    if (!followers_.empty()) followers_.front()->SetFigure(PetFigure(opponent.petMain));
}

void Companions::ShowFollowers() {
    for (Follower* follower : followers_) follower->Show();
}

void Companions::Step(float dt) {
    const bool dismissed =
        hidden.IsHeld() || !hero_->object->IsActiveSelf() || hero_->GetActivity() == Activity::WarpOut;
    // dismissed_ starts out true, so the first step with the hero present counts as a return and
    // shows the followers.
    const bool returns = dismissed_ && !dismissed;
    dismissed_ = dismissed;
    if (returns) ShowFollowers();
    for (Follower* follower : followers_) {
        // Hide is repeated on every step of an absence, and Step still runs, since it carries the
        // shrinking to its end.
        if (dismissed) follower->Hide();
        follower->Step(dt);
    }
}
