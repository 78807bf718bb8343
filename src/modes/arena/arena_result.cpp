#include "modes/arena/arena_result.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/store/pvp.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/arena/arena_texts.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/lines.h"
#include "ui/plan/tier_badge.h"

REGISTER_COMPONENT(ArenaResult)

using DataHandler::pvp;

namespace {

constexpr float BurstSeconds = 0.35f;

}  // namespace

void ArenaResult::Bind(Binder& bind) {
    ResultScreen::Bind(bind);
    bind.Part("badge", badge_);
    bind.Part("tierName", tierName_);
    bind.Part("newTier", newTier_);
    bind.Part("side/gauge", gauge_);
    bind.Part("side/lines", lines_);
    bind.Part("tickets/goodsText", tickets_);
}

void ArenaResult::Show(bool won, int gained, int tierBefore) {
    gained_ = gained;
    ShowOutcome(won);
    ShowTier(std::max(tierBefore, 1));
    newTier_->SetActive(false);
    tickets_->SetText(std::to_string(pvp.play->ticket));
    lines_->Clear().Heading("pvp_effect");
    ArenaTexts::ListBonuses(*lines_, shownTier_, std::max(pvp.ownRank->tier, 1));
    CountUp(gained, pvp.play->point, [](const BigInt& points) { return FormatString::TextInt(points); });
}

void ArenaResult::ShowTier(int tier) {
    shownTier_ = tier;
    badge_->Show(tier);
    tierName_->SetText(ArenaTexts::Tier(tier));
}

void ArenaResult::Counting(float progress) {
    const int left = static_cast<int>(static_cast<float>(gained_) * (1 - progress));
    const int tier = std::max(pvp.ownRank->tier, 1);
    if (progress >= 1 && tier != shownTier_) {
        ShowTier(tier);
        newTier_->SetActive(true);
        for (Object* part : {badge_->object, newTier_}) {
            part->SetScale({0.2f, 0.2f});
            Tween::Scale(part, {1, 1}, BurstSeconds).With(Ease::OutBack).OnRealTime();
        }
    }
    ArenaTexts::ShowWay(*gauge_, pvp.play->point - left, shownTier_);
}
