#pragma once

#include "engine/draw/drawable.h"

// Writes to the log, each second, by how many degrees its object would have to turn to face the target.
// Around the object it draws a circle of `distance`, and two lines at `angle` above and below the way to the
// right.
class AngleProbe : public Drawable {
public:
    void Bind(Binder& bind) override;
    void Frame() override;
    void Draw(Painter& painter) override;

    float Angle() const;

private:
    void DrawLine(Painter& painter, Vec2 from, Vec2 to) const;

    Object* target_ = nullptr;
    float angle_ = 30, distance_ = 3;
    float passed_ = 0;  // seconds since the last line
};
