/*
 * Switches a battle's picture, scene light and overlay effect together, and fades the light on the
 * fighters. Show stores the id first, because ShowLight and the late picture callback both read
 * it. LightFighters only sets a goal; Step approaches it frame by frame and passes the new value
 * to the shared lights through ShowLight.
 */
#include "battle/field/battle_background.h"

#include <algorithm>

#include "assets/assets.h"
#include "battle/battle_kinds.h"
#include "core/format_string.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "store/families/stages.h"

namespace {

// Higher ids are backgrounds by night, where only the hero has a light of his own.
constexpr int LastDayBackground = 100;
constexpr float FadePerSecond = 2;            // The fighters' own light fades in or out in half a second.
constexpr Vec2 PictureSize{225.28f, 20.48f};  // World units, before FieldScale enlarges the picture.

constexpr const char* OverlayEffect(eBgEffect kind) {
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

BattleBackground::~BattleBackground() {
    // The lights are set by name through static calls, so they would outlast this object.
    Light::Reset();
}

void BattleBackground::Show(int id) {
    if (id_ == id) return;
    id_ = id;
    const dBg& row = DataHandler::GetBackground(id);
    const auto channel = [&](size_t i) {
        // A channel missing from the row counts as full, so an empty list gives white light,
        // dimmed only by the intensity.
        return i < row.globalLight.size() ? float(row.globalLight[i]) / 255 : 1;
    };
    const float intensity = float(row.intensity) / 10'000;
    ambientLight_ = {channel(0) * intensity, channel(1) * intensity, channel(2) * intensity, 1};
    // Every third background by day has no light for the fighters, so its color tints them, too.
    hasFighterLight_ = id <= LastDayBackground && id % 3 != 1;
    ShowLight();
    ShowOverlay(row.bgEffect);
    ShowPicture(row);
}

void BattleBackground::ShowOverlay(eBgEffect kind) {
    // An effect that both backgrounds share runs on without a restart.
    if (overlayKind_ == kind) return;
    overlayKind_ = kind;
    const char* effect = OverlayEffect(kind);
    overlay_.Stop(true);
    if (effect) overlay_.SetEffect(effect);
    overlay_.object->SetActive(effect != nullptr);
    if (effect) overlay_.Play();
}

void BattleBackground::ShowPicture(const dBg& row) {
    Pictures::LoadPictureAsync(
        Text::Format(Assets::BackgroundPath, row.path),
        [this, id = id_, picture = Ref<SpriteView>(&picture_)](const SpriteRef& drawn) {
            // The load may end after the view is gone or another background was chosen. The view
            // is tested first, so id_ isn't read without it.
            if (!picture || id_ != id) return;
            drawnId_ = id;
            const SpriteRef sprite = drawn ? drawn : Pictures::Placeholder();
            picture->sprite = sprite;
            // Scales the picture to fill the whole height of the field.
            const float fit = PictureSize.y * SpriteView::PointsPerUnit / sprite->size.y;
            picture->object->SetScale(FieldScale * fit);
            // The tiled size shrinks by the factor that the scale grows, so the covered area stays
            // the same: at a fit of 2, half the size is drawn twice as large.
            picture->tiledSize = PictureSize / fit;
        });
}

void BattleBackground::ShowLight() {
    const auto brightened = [&](bool lit) {
        const float fraction = lit ? fighterLight_ : 0;
        // With an ambient channel of 0.4 and the fade at 0.5, a lit fighter gets 0.7, while an
        // unlit one keeps 0.4.
        return Color{Lerp(ambientLight_.r, 1, fraction), Lerp(ambientLight_.g, 1, fraction),
                     Lerp(ambientLight_.b, 1, fraction), 1};
    };
    Light::Set("BG", ambientLight_);
    Light::Set("Character", brightened(hasFighterLight_));
    Light::Set("Hero", brightened(hasFighterLight_ || id_ > LastDayBackground));
}

void BattleBackground::LightFighters(bool on) {
    fighterLightAfterFade_ = on ? 1 : 0;
}

void BattleBackground::Step(float dt) {
    if (fighterLight_ == fighterLightAfterFade_) return;
    // The clamp limits the change and keeps it from overshooting: with a dt of 0.1 the light moves
    // by at most 0.2.
    fighterLight_ +=
        std::clamp(fighterLightAfterFade_ - fighterLight_, -FadePerSecond * dt, FadePerSecond * dt);
    ShowLight();
}
