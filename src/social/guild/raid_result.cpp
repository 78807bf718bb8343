/*
 * Fills the view with a raid's outcome, then starts the confetti and a sound. Bind must have found
 * the parts before Show or Close uses them. IsOpen reads the active state that Show and Close set,
 * so no separate flag is kept.
 */
#include "social/guild/raid_result.h"

#include "assets/sounds.h"
#include "core/format_string.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "social/guild/guild_ranks.h"
#include "ui/goods/goods_grid.h"

REGISTER_COMPONENT(RaidResult)

void RaidResult::Bind(Binder& bind) {
    bind.Part("step/value", step_);
    bind.Part("points/value", points_);
    bind.Part("goods", goods_);
    bind.Part("confetti", confetti_);
}

void RaidResult::Show(int step, int points, const std::vector<nGoods>& goods) {
    object->SetActive(true);
    step_->SetText(FormatString::TextInt(step));
    points_->SetText(GuildRanks::PointsText(points));
    goods_->Show(goods);
    confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
}

void RaidResult::Close() {
    confetti_->Stop();
    object->SetActive(false);
}
