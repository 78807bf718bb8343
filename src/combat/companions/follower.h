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
    void Show();              // Makes it appear beside its hero.
    void Hide();              // Makes it shrink and disappear.
    bool ShouldMove() const;  // Returns true if its hero is far away, or hidden by it.
    // If `shouldMove`, it goes to a new position near its hero. All pets move as soon as one of them should.
    void Step(float dt, bool shouldMove);

    const std::string& FigureKey() const { return key_; }
    Activity GetActivity() const { return figure_.GetActivity(); }

private:
    void Appear();
    void FollowHero(float dt, bool shouldMove);
    Vec2 RandomPositionNearHero() const;
    Vec2 Position() const;
    void SetPosition(Vec2 position);

    float maxDistance_ = 4;        // Units that the hero may walk away before it follows.
    float searchInterval_ = 0.5f;  // Seconds between two choices of a new position.
    float speed_ = 10;             // Units a second.
    // Random positions are at least this many units from the hero, and at most one unit farther.
    float radius_ = 2;
    // Random positions lie between these two directions from the hero, in degrees: 0 is in front of him, 90
    // above and 180 behind him.
    Vec2 angles_{0, 360};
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
