#include "ui/plan/total_strip.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TotalStrip)

void TotalStrip::Bind(Binder& bind) {
    bind.Part("progressText", progress_);
    bind.Part("bonusText", bonus_);
}

void TotalStrip::Show(std::string progress, std::string bonus) {
    progress_->SetText(std::move(progress));
    bonus_->SetText(std::move(bonus));
}
