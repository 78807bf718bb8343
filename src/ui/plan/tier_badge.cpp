/*
 * Shows a tier as an emblem and a numeral, both looked up by the same tier number. Without a tier,
 * the badge hides and skips the lookup.
 */
#include "ui/plan/tier_badge.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TierBadge)

void TierBadge::Bind(Binder& bind) {
    bind.Part("emblem", emblem_);
    bind.Part("numeral", numeral_);
}

void TierBadge::Show(int tier) {
    object->SetActive(tier > 0);
    if (tier <= 0) return;
    emblem_->SetSprite(Assets::GetDungeonTier(tier));
    numeral_->SetSprite(Assets::GetDungeonTierNumeral(tier));
}
