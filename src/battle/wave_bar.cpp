/*
 * Shows the progress through a battle's waves with a filling bar, capsules and a boss icon.
 * SetWaveCapsule has to run before a battle's first Show, because Show lights capsules but never
 * darkens them.
 */
#include "battle/wave_bar.h"

#include <algorithm>

#include "battle/hud_parts.h"
#include "engine/ui/graphics.h"

WaveBar::WaveBar(const HudParts& parts)
    : imgBattleWave(parts.Get<Image>("WaveBar/WaveBarFill")),
      imgWaveBoss(parts.Get<Image>("WaveBar/WaveBoss")),
      goWaveBossArrow(parts.Find("WaveBar/BossArrow")) {
    Object* content = parts.Find("WaveBar/Content");
    for (int i = 0; i < content->ChildCount(); ++i)
        capsules_.push_back({HudParts::Of<Image>(content->Child(i)), content->Child(i)->Child(0)});
    // One beat takes a second: 0.12 to grow, 0.12 to shrink, 0.76 at rest.
    pulse_ = Tween::Sequence(imgWaveBoss->object);
    pulse_.Append(Tween::Scale(imgWaveBoss->object, {1.08f, 1.08f}, 0.12f))
        .Append(Tween::Scale(imgWaveBoss->object, {1, 1}, 0.12f))
        .Wait(0.76f)
        .Loop()
        .OnRealTime()
        .Play();
}

void WaveBar::SetWaveCapsule(int waves) {
    goWaveBossArrow->SetActive(false);
    for (size_t i = 0; i < capsules_.size(); ++i) {
        capsules_[i].image->SetSprite("ui/waveOff");
        capsules_[i].arrow->SetActive(false);
        // Five waves show four capsules; a single wave still shows one.
        capsules_[i].image->object->SetActive(int(i) < std::max(waves - 1, 1));
    }
}

void WaveBar::Show(int wave, int waves, bool boss) {
    const float filled = Filled(wave, waves);
    imgBattleWave->amount = filled;
    imgWaveBoss->SetSprite(boss ? "ui/skullBoss" : "ui/skull");
    const auto capsule = [&](int n) -> Capsule* {
        return n >= 0 && n < int(capsules_.size()) ? &capsules_[size_t(n)] : nullptr;
    };
    // Clears only the arrow of the wave just before, so waves must be shown in order.
    if (Capsule* last = capsule(wave - 2)) last->arrow->SetActive(false);
    goWaveBossArrow->SetActive(filled >= 1);
    Capsule* now = capsule(wave - 1);
    // The last of several waves has only the boss arrow. A single wave lights its capsule too, but
    // without an arrow, since Filled is already 1.
    if (!now || (filled >= 1 && waves > 1)) return;
    now->image->SetSprite("ui/waveOn");
    now->arrow->SetActive(filled < 1);
}
