#pragma once

#include <optional>
#include <vector>

#include "assets/looks/dresser.h"

struct dPvpSpec;
class Fighter;
class Follower;

// What a hero brings to the field for the eye alone: his looks, his pets and his guardian.
class Retinue {
public:
    void Join(Fighter& hero);  // makes the followers, beside him in the scene

    void FollowPlayer();  // what the player wears and has along, now and after every change
    void Show(const dPvpSpec& opponent);

    void Summon();  // the hero has entered
    void Step(float dt);

    const std::vector<Follower*>& Followers() const { return followers_; }

private:
    void ShowPlayersPets();
    void ShowPlayersGuardian();

    Fighter* hero_ = nullptr;
    std::optional<Dresser> dresser_;
    std::vector<Follower*> followers_;  // the pets, and the guardian last
    Listening pets_, robots_;
};
