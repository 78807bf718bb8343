#include "engine/scene/ease.h"

#include <cmath>
#include <numbers>

namespace {

// Moves like a ball that falls from 0 to 1 and bounces three times. Each hop is a parabola that turns back at
// `height`; the fall and the hops are 1, 1, 0.5 and 0.25 wide, together `width`.
float Bounce(float t) {
    constexpr float steepness = 7.5625f, width = 2.75f;
    const auto hop = [t](float middle, float height) {
        const float distance = t - middle / width;
        return steepness * distance * distance + height;
    };
    if (t < 1 / width) return hop(0, 0);
    if (t < 2 / width) return hop(1.5f, 0.75f);
    if (t < 2.5f / width) return hop(2.25f, 0.9375f);
    return hop(2.625f, 0.984375f);
}

// Reverses a curve that starts slowly into one that ends slowly.
template <class In>
float EaseOut(const In& in, float t) {
    return 1 - in(1 - t);
}
template <class In>
float EaseInOut(const In& in, float t) {
    return t < 0.5f ? in(t * 2) / 2 : 1 - in(2 - t * 2) / 2;
}

}  // namespace

float ApplyEase(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    auto sine = [](float x) { return 1 - std::cos(x * std::numbers::pi_v<float> / 2); };
    auto quad = [](float x) { return x * x; };
    auto cubic = [](float x) { return x * x * x; };
    auto quart = [](float x) { return x * x * x * x; };
    auto quint = [](float x) { return x * x * x * x * x; };
    auto expo = [](float x) { return x <= 0 ? 0.f : std::exp2(10 * (x - 1)); };
    auto circ = [](float x) { return 1 - std::sqrt(1 - x * x); };
    auto back = [](float x) { return x * x * (2.70158f * x - 1.70158f); };
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InOutSine: return EaseInOut(sine, t);
        case Ease::InQuad: return quad(t);
        case Ease::OutQuad: return EaseOut(quad, t);
        case Ease::OutCubic: return EaseOut(cubic, t);
        case Ease::InQuart: return quart(t);
        case Ease::OutQuart: return EaseOut(quart, t);
        case Ease::InQuint: return quint(t);
        case Ease::OutQuint: return EaseOut(quint, t);
        case Ease::OutExpo: return EaseOut(expo, t);
        case Ease::OutCirc: return EaseOut(circ, t);
        case Ease::OutBack: return EaseOut(back, t);
        case Ease::OutBounce: return Bounce(t);
    }
    return t;
}
