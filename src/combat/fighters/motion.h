#pragma once

#include "engine/base/geometry.h"
#include "engine/base/timer.h"

class Object;

// Moves a fighter: its steps inside the field, knock-backs, pulls and rushes. The parent of its object must
// be at the world's origin.
class Motion {
public:
    // `position` is kept up to date, for loops over many fighters.
    void Attach(Object& body, Vec3& position, const Rect& area);

    Vec3 Position() const { return *position_; }
    void SetPosition(Vec2 point);  // The point may be outside the field.
    void StepTowards(Vec2 point, float distance);

    void KnockBack(float dx);
    void Pull(Vec2 offset);
    bool IsKnockedBack() const { return knockBack_.IsRunning(); }
    void Step(float dt);  // Advances knock-backs and pulls.

    // Moves by the offset in half a second of real time, and goes on at that speed until EndRush or Stop.
    void StartRush(Vec2 offset);
    void StepRush(float dt);
    void EndRush() { rushing_ = false; }
    bool IsRushing() const { return rushing_; }

    void Stop();  // Ends all movements.

private:
    Object* body_ = nullptr;
    Vec3* position_ = nullptr;
    const Rect* area_ = nullptr;

    Timer knockBack_, pull_;
    float knockBackFrom_ = 0, knockBackTo_ = 0;
    Vec2 pullFrom_, pullOffset_, rushOffset_;
    bool rushing_ = false;
};
