/*
 * Changes the place of a battle and lights it. SetBg does the change in one go: light, walking
 * area, drifting effect, and a picture that a callback puts in place. Step carries out the fade
 * that LightChar asks for. Both SetBg and Step call ShowLight, which mixes the fighters' light
 * from global_, lit_ and lightChar.
 */
#include "battle/battle_background.h"

#include <algorithm>
#include <utility>

#include "assets/assets.h"
#include "battle/battle_camera.h"
#include "battle/battle_tables.h"
#include "core/format_string.h"
#include "data/store/stages.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"

namespace {

constexpr int SideModes = 100;                // places from here on have no light on the fighters
constexpr float FadeSpeed = 2;                // a second
constexpr Vec2 PictureSize{225.28f, 20.48f};  // at the scale of the drawings

constexpr const char* OverlayOf(eBgEffect kind) {
    switch (kind) {
        case eBgEffect::BubbleWhite: return "bubbleWhite";
        case eBgEffect::BubbleBlue: return "bubbleBlue";
        case eBgEffect::LeafGreen: return "leafGreen";
        case eBgEffect::LeafPink: return "leafPink";
        case eBgEffect::LightYellow: return "lightYellow";
        case eBgEffect::RainWhite: return "rainWhite";
        case eBgEffect::WaveWhite: return "waveWhite";
        case eBgEffect::None: break;
    }
    return nullptr;
}

}  // namespace

BattleBackground::BattleBackground(SpriteView& srBg, Particles& overlay, Rect& area)
    : area_(area), srBg(srBg), goBgEffect(overlay) {}

BattleBackground::~BattleBackground() {
    Light::Reset();
}

void BattleBackground::SetBg(int id, eBattleType type, int map) {
    if (std::exchange(iBgId, id) == id) return;
    const dBg& row = DataHandler::GetBackground(id);
    // A channel that the row leaves out counts as 1. A 51 with an intensity of 5000 becomes 0.2 *
    // 0.5 = 0.1.
    const auto part = [&](size_t i) { return i < row.globalLight.size() ? row.globalLight[i] / 255.f : 1; };
    const float intensity = float(row.intensity) / 10'000;
    global_ = {part(0) * intensity, part(1) * intensity, part(2) * intensity, 1};
    // 100 passes the first test but leaves a remainder of 1, so it is unlit too. Of the places
    // below it, 2 and 3 are lit and 4 isn't.
    lit_ = id <= SideModes && id % 3 != 1;
    ShowLight();

    const Battle::Kind& kind = Battle::KindOf(type, map);
    const Vec2 centre = kind.centre * Battle::FieldScale, half = kind.size * (Battle::FieldScale / 2);
    area_ = {centre.x - half.x, centre.y - half.y, 2 * half.x, 2 * half.y};

    if (std::exchange(bgEffect, row.bgEffect) != row.bgEffect) {
        const char* overlay = OverlayOf(row.bgEffect);
        goBgEffect.Stop(true);
        if (overlay) goBgEffect.SetEffect(overlay);
        goBgEffect.object->SetActive(overlay != nullptr);
        if (overlay) goBgEffect.Play();
    }

    Pictures::AskPicture(FormatString::StringFormat(Assets::BackgroundPath, row.path),
                         [this, id, picture = Ref<SpriteView>(&srBg)](const SpriteRef& drawn) {
                             // The view may be gone by now, or another SetBg may have run. A late
                             // picture must not replace that of the newer place.
                             if (!picture || iBgId != id) return;
                             const SpriteRef sprite = drawn ? drawn : Pictures::Placeholder();
                             picture->sprite = sprite;
                             // Whatever its own size is, it fills the field from below to above.
                             const float fit = PictureSize.y * 100 / sprite->size.y;
                             // A sprite 1024 high gives a fit of 2: the scale doubles and the
                             // tiled size halves to 112.64 by 10.24, so the covered area stays the
                             // same.
                             picture->object->SetScale(Battle::FieldScale * fit);
                             picture->tiledSize = PictureSize / fit;
                         });
}

void BattleBackground::ShowLight() {
    // At full light a channel goes halfway to 1, as from 0.4 to 0.7. In an unlit place the
    // fighters get the background's own light.
    const auto lifted = [&](float channel) { return Lerp(channel, 1, lit_ ? lightChar * 0.5f : 0); };
    Light::Set("BG", global_);
    Light::Set("Character", {lifted(global_.r), lifted(global_.g), lifted(global_.b), 1});
}

void BattleBackground::ResetBgScroll() {
    srBg.object->SetPosition(Vec2{});
}

void BattleBackground::LightChar(bool on) {
    lightGoal_ = on ? 1 : 0;
}

void BattleBackground::Step(float dt) {
    // Comparing floats for equality works here, because min and max end the fade exactly on the
    // goal.
    if (lightChar == lightGoal_) return;
    lightChar = lightGoal_ > lightChar ? std::min(lightChar + FadeSpeed * dt, lightGoal_)
                                       : std::max(lightChar - FadeSpeed * dt, lightGoal_);
    ShowLight();
}
