/*
 * Measures the angle between the object's own right direction and the target, logs it about once a
 * second, and draws a circle with two limiting lines as a visual aid. Frame does the timing and
 * AngleToTarget the calculation, while Draw uses only the object's position and the bound `angle`
 * and `distance`.
 */
#include "devtools/figures/angle_probe.h"

#include "combat/directions.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(AngleProbe)

void AngleProbe::Bind(Binder& bind) {
    bind.Part("target", target_);
    bind.Value("angle", angle_);
    bind.Value("distance", distance_);
    color = {0, 1, 0, 1};
}

void AngleProbe::Frame() {
    elapsed_ += Time::Delta();
    if (elapsed_ <= 1) return;
    elapsed_ = 0;
    Log::Info("{:.1f} degrees", AngleToTarget());
}

float AngleProbe::AngleToTarget() const {
    const Matrix& world = object->WorldMatrix();
    // The object's local x axis in the world. Normalizing removes its scale, which would distort
    // the cosine.
    const Vec2 right = Vec2{world.a, world.b}.Normalized();
    const Vec3 offset = target_->WorldPosition() - object->WorldPosition();
    if (offset.Length() <= 1e-5f) return 90;  // The default for a target at the same position.
    // The length includes z, so a difference in depth moves the angle towards 90. An offset of (3,
    // 0, 4) from an unrotated object gives 3 / 5 and about 53 degrees.
    const float cosine = (right.x * offset.x + right.y * offset.y) / offset.Length();
    // Rounding can push the cosine just past 1, where acos returns NaN. The result is 0 to 180 and
    // doesn't tell the side.
    return std::acos(std::clamp(cosine, -1.f, 1.f)) * 180 / std::numbers::pi_v<float>;
}

void AngleProbe::Draw(Painter& painter) {
    constexpr int corners = 48;
    const Vec2 middle = object->WorldPosition().XY();
    const auto at = [&](float degrees) { return middle + DirectionOf(degrees) * distance_; };
    for (const float degrees : {angle_, -angle_}) DrawLine(painter, middle, at(degrees));
    // Each of the 48 edges spans 7.5 degrees.
    for (int i = 0; i < corners; ++i)
        DrawLine(painter, at(360.f * float(i) / corners), at(360.f * float(i + 1) / corners));
}

void AngleProbe::DrawLine(Painter& painter, Vec2 from, Vec2 to) const {
    constexpr float thickness = 0.04f;
    const SpriteRef white = Pictures::WhiteSprite();
    const Vec2 offset = to - from;
    // The rectangle starts at `from`, is turned along the offset and reaches half the thickness to
    // both sides, so the line runs through its middle.
    if (white->texture)
        painter.DrawTexturePart(*white->texture, {white->u0, white->v0}, {white->u1, white->v1},
                                Matrix::MakeTransform(from, DegreesOf(offset), {1, 1}),
                                {0, -thickness / 2, offset.Length(), thickness}, color);
}
