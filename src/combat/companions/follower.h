#pragma once

#include <string>

#include "combat/fighters/figure.h"
#include "engine/base/geometry.h"
#include "engine/scene/component.h"

class Fighter;

// A pet or a robot. It doesn't fight: it appears and disappears with its hero, and follows him when he
// walks away. The template "Followers" sets its values.
class Follower : public Component {
public:
    void Bind(Binder& bind) override;

    void SetHero(const Fighter& hero) { hero_ = &hero; }
    // `figure` is a skeleton's key, or empty for nobody. The figure appears as soon as its skeleton is
    // loaded.
    void SetFigure(std::string figure);
    void Show();  // Makes it appear beside its hero.
    void Hide();  // Makes it shrink and disappear.
    void Step(float dt);

    const std::string& FigureKey() const { return key_; }
    Activity GetActivity() const { return figure_.GetActivity(); }

private:
    void Appear();
    void FollowHero(float dt);
    Vec2 RandomPositionNearHero() const;
    Vec2 Position() const;
    void SetPosition(Vec2 position);

    float maxDistance_ = 4;        // Units that the hero may walk away before it follows.
    float searchInterval_ = 0.5f;  // Seconds between two choices of a new position.
    float speed_ = 10;             // Units a second. Behind a fast hero it is faster.
    int radius_ = 2;               // Random positions are at most one unit farther from the hero.
    // The offset, from a hero who faces right, to which it walks. {0, 0}: it walks to random positions.
    Vec2 fixedOffset_;

    const Fighter* hero_ = nullptr;
    Figure figure_;
    std::string key_;
    bool loaded_ = false;
    bool shouldShow_ = false;  // True between Show and Hide.
    Vec2 destination_;
    float searchElapsed_ = 0;
    Timer appearing_, vanishing_;
};
