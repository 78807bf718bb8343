#include "battle/hud/hp_bar.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(HpBar)

void HpBar::Bind(Binder& bind) {
    bind.Part("", slider_);
}

void HpBar::Show(float fraction) {
    constexpr float minFraction = 0.06f;  // A bit of the bar is filled even without any health.
    slider_->Set(std::max(minFraction, fraction));
    ShowFor(0.6f);
}
