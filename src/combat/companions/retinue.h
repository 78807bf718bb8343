#pragma once

#include <optional>
#include <vector>

#include "assets/looks/dresser.h"
#include "combat/hold.h"

struct dPvpSpec;
class Fighter;
class Follower;

// What a hero brings to the field for the eye alone: his looks, his pets and his guardian.
class Retinue {
public:
    void Join(Fighter& hero);  // makes the followers, beside him in the scene

    void FollowPlayer();  // what the player wears and has along, now and after every change
    void Show(const dPvpSpec& opponent);

    void Step(float dt);  // his followers come and go with him
    Holds away;           // they stay off the field meanwhile

    const std::vector<Follower*>& Followers() const { return followers_; }
    const Dresser& Dressed() const { return *dresser_; }

private:
    void Summon();
    void ShowPlayersPets();
    void ShowPlayersGuardian();

    Fighter* hero_ = nullptr;
    bool gone_ = true;
    std::optional<Dresser> dresser_;
    std::vector<Follower*> followers_;  // the pets, and the guardian last
    Listening pets_, robots_;
};
