/*
 * Shows a duel on the HUD by passing the time and damage that SideMode's callbacks report to a
 * label and two health sliders.
 */
#include "battle/modes/arena_mode.h"

#include "battle/battle_parts.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"

ArenaMode::ArenaMode(BattleParts& battle, Ended ended)
    : SideMode(battle, {.seconds = 1, .question = 350}, std::move(ended)),
      txtPvpTime(battle.hud.Parts().Get<Label>("groupPvp/txtTime")),
      sldPvpMyHp(battle.hud.Parts().Get<Slider>("groupPvp/sldMyHp")),
      sldPvpEnemyHp(battle.hud.Parts().Get<Slider>("groupPvp/sldEnemyHp")) {}

void ArenaMode::OneSecond(int left) {
    txtPvpTime->SetText(std::to_string(left));
}

// Here `left` is the new slider value for the side that `bfriendly` picks, not the time as in
// OneSecond.
void ArenaMode::AddDamageRecord(bool bfriendly, const BigInt& bidmg, float left) {
    SideMode::AddDamageRecord(bfriendly, bidmg, left);
    (bfriendly ? sldPvpMyHp : sldPvpEnemyHp)->Set(left, false);
}
