#pragma once

#include <string>

#include "combat/fighters/figure.h"
#include "engine/base/geometry.h"
#include "engine/scene/component.h"

class Fighter;

// A pet or a guardian. It fights nobody: it comes and goes with its hero, and trails after him when he has
// walked away. The template "Followers" says how.
class Follower : public Component {
public:
    void Bind(Binder& bind) override;

    void Follow(const Fighter& hero) { hero_ = &hero; }
    void Become(std::string figure);    // a skeleton's key, or nobody. It appears once that is loaded
    void Summon();                      // beside its hero
    void Dismiss();                     // shrinks away
    void Step(float dt, bool setsOut);  // sets out: it looks for a new place near its hero
    bool LeftBehind() const;            // its hero has walked away from it, or onto it

    const std::string& FigureKey() const { return key_; }
    Activity Doing() const { return figure_.Doing(); }

private:
    void Appear();
    void Trail(float dt, bool setsOut);
    Vec2 NearHero() const;
    Vec2 Place() const;
    void SetPlace(Vec2 place);

    float patience_ = 4;        // so far the hero may go before it follows
    float lookSeconds_ = 0.5f;  // between two choices of where to go
    float speed_ = 10;          // units a second
    float radius_ = 2;          // how far from the hero it stands, or up to one unit more
    Vec2 sector_{0, 360};       // between which angles, for a hero who faces right; 180 is behind him
    Vec2 post_;                 // where it goes instead, for a hero who faces right; none when zero

    const Fighter* hero_ = nullptr;
    Figure figure_;
    std::string key_;
    bool loaded_ = false;
    bool wanted_ = false;  // its hero is on the field
    Vec2 goal_;
    float sinceLook_ = 0;
    Timer appearing_, vanishing_;
};
