/*
 * Shows the progress through the waves of a stage: a capsule for each wave but the last, which the
 * skull stands for. Begin sets the number of waves and shows the first, and Show then redraws
 * everything from the wave's number.
 */
#include "battle/hud/wave_bar.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/hud/hud_parts.h"
#include "engine/scene/tween.h"
#include "engine/ui/graphics.h"

namespace {

constexpr float PulseSeconds = 0.24f;

}  // namespace

WaveBar::WaveBar(const HudParts& parts)
    : fill_(parts.Get<Image>("waveBar/fill")),
      skull_(parts.Get<Image>("waveBar/face")),
      skullArrow_(parts.Find("waveBar/faceArrow")) {
    Object* content = parts.Find("waveBar/capsules");
    for (int i = 0; i < content->ChildCount(); ++i)
        capsules_.push_back({HudParts::GetOrAdd<Image>(content->Child(i)), content->Child(i)->Child(0)});
    // The skull grows and shrinks once a second.
    const auto pulse = [skull = skull_->object](float seconds) {
        // Half a sine wave: the scale reaches 1.08 after 0.12 seconds, is back at 1 after 0.24 and
        // stays there for the rest of the second.
        const float fraction = std::min(seconds / PulseSeconds, 1.f);
        skull->SetScale(1 + 0.08f * std::sin(std::numbers::pi_v<float> * fraction));
    };
    Tween::Run(skull_->object, 1, pulse).SetEase(Ease::Linear).Loop().UseRealTime();
}

void WaveBar::Begin(int waveCount, bool endsWithBoss) {
    waveCount_ = waveCount;
    skull_->SetSprite(endsWithBoss ? "ui/skullBoss" : "ui/skull");
    // Five waves have 4 capsules. A single wave still keeps one.
    for (size_t i = 0; i < capsules_.size(); ++i)
        capsules_[i].image->object->SetActive(int(i) < std::max(waveCount - 1, 1));
    Show(1);
}

void WaveBar::Show(int waveNumber) {
    // Wave 3 of 5 fills 2/4 of the bar. A single wave fills it all, which also avoids a division
    // by 0.
    fill_->fillFraction = waveCount_ > 1 ? float(waveNumber - 1) / float(waveCount_ - 1) : 1;
    skullArrow_->SetActive(waveNumber >= waveCount_);
    for (size_t i = 0; i < capsules_.size(); ++i) {
        capsules_[i].image->SetSprite(int(i) < waveNumber ? "ui/waveOn" : "ui/waveOff");
        capsules_[i].arrow->SetActive(int(i) + 1 == waveNumber && waveNumber < waveCount_);
    }
}
