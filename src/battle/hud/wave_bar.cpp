#include "battle/hud/wave_bar.h"

#include <algorithm>

#include "battle/hud/hud_parts.h"
#include "engine/ui/graphics.h"

WaveBar::WaveBar(const HudParts& parts)
    : fill_(parts.Get<Image>("waveBar/fill")),
      skull_(parts.Get<Image>("waveBar/face")),
      skullArrow_(parts.Find("waveBar/faceArrow")) {
    Object* content = parts.Find("waveBar/capsules");
    for (int i = 0; i < content->ChildCount(); ++i)
        capsules_.push_back({HudParts::GetOrAdd<Image>(content->Child(i)), content->Child(i)->Child(0)});
    pulse_ = Tween::Sequence(skull_->object);
    pulse_.Append(Tween::Scale(skull_->object, {1.08f, 1.08f}, 0.12f))
        .Append(Tween::Scale(skull_->object, {1, 1}, 0.12f))
        .Wait(0.76f)
        .Loop()
        .UseRealTime()
        .Play();
}

void WaveBar::Begin(int waveCount, bool endsWithBoss) {
    waveCount_ = waveCount;
    skull_->SetSprite(endsWithBoss ? "ui/skullBoss" : "ui/skull");
    for (size_t i = 0; i < capsules_.size(); ++i)
        capsules_[i].image->object->SetActive(int(i) < std::max(waveCount - 1, 1));
    Show(1);
}

void WaveBar::Show(int waveNumber) {
    fill_->fillFraction = FilledFraction(waveNumber, waveCount_);
    skullArrow_->SetActive(waveNumber >= waveCount_);
    for (size_t i = 0; i < capsules_.size(); ++i) {
        capsules_[i].image->SetSprite(int(i) < waveNumber ? "ui/waveOn" : "ui/waveOff");
        capsules_[i].arrow->SetActive(int(i) + 1 == waveNumber && waveNumber < waveCount_);
    }
}
