/*
 * Puts a total and its bonus into two labels. The caller formats both texts, and each Show
 * replaces them.
 */
#include "ui/plan/total_strip.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TotalStrip)

void TotalStrip::Bind(Binder& bind) {
    bind.Part("progressText", total_);
    bind.Part("bonusText", bonus_);
}

void TotalStrip::Show(std::string total, std::string bonus) {
    total_->SetText(std::move(total));
    bonus_->SetText(std::move(bonus));
}
