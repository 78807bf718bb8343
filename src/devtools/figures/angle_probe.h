#pragma once

#include "engine/draw/drawable.h"

// Logs every second by how many degrees its object must turn to face the target. It draws a circle with the
// radius `distance` around the object, and two lines at `angle` degrees above and below the direction to the
// right.
class AngleProbe : public Drawable {
public:
    void Bind(Binder& bind) override;
    void Frame() override;
    void Draw(Painter& painter) override;

    float AngleToTarget() const;

private:
    void DrawLine(Painter& painter, Vec2 from, Vec2 to) const;

    Object* target_ = nullptr;
    float angle_ = 30, distance_ = 3;
    float elapsed_ = 0;  // Seconds since the last log line.
};
