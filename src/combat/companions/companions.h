#pragma once

#include <optional>
#include <vector>

#include "assets/looks/dresser.h"
#include "engine/base/hold.h"

struct dPvpSpec;
class Fighter;
class Follower;

// The companions and looks of a hero: his clothes, his pets and his robot. This class only shows them; their
// bonuses are part of the hero's stats.
class Companions {
public:
    void Join(Fighter& hero);  // Creates the followers beside the hero in the scene.

    void FollowPlayer();  // Shows the player's clothes, pets and robot, now and after each change.
    void ShowOpponent(const dPvpSpec& opponent);

    void Step(float dt);  // Followers appear and disappear with the hero.
    Holds hidden;         // While it is held, followers stay off the field.

    const std::vector<Follower*>& Followers() const { return followers_; }
    const Dresser& GetDresser() const { return *dresser_; }

private:
    void ShowFollowers();
    void ShowPlayersPets();
    void ShowPlayersRobot();

    Fighter* hero_ = nullptr;
    bool dismissed_ = true;
    std::optional<Dresser> dresser_;
    std::vector<Follower*> followers_;  // The pets, and the robot last.
    ListenerGuard petChanges_, robotChanges_;
};
