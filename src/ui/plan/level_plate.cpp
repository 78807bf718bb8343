/*
 * Shows the level and the experience bar, and redraws them at each change of experience between
 * Shown and Hidden.
 */
#include "ui/plan/level_plate.h"

#include <cmath>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "ui/kit/widgets/gauge.h"

REGISTER_COMPONENT(LevelPlate)

void LevelPlate::Bind(Binder& bind) {
    bind.Part("label", level_);
    bind.Part("gauge", gauge_);
}

void LevelPlate::Shown() {
    experienceListener_ = Changes::Listen(Change::Experience, [this](int) { Draw(); });
    // Draws at once, since changes while the plate was hidden weren't heard.
    Draw();
}

void LevelPlate::Draw() {
    const float fraction = DataHandler::GetPlayerExpFraction();
    level_->SetText(FormatString::TextLevel(DataHandler::PlayData->playerLv));
    // Rounds to the nearest percent, so 0.256 gives 26%, and 0.996 already gives 100%.
    gauge_->Set(fraction, std::to_string(std::lround(fraction * 100)) + "%");
}
