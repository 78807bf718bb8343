/*
 * Draws the hero's passive skills from the gauges that they report. The public Draw chooses the
 * slots of a Horde Night or the usual ones and hands each to the other Draw, which reads the
 * passive with the same index. Each slot remembers the numbers, glint and activations drawn last,
 * so that texts and particles are touched only after a change.
 */
#include "battle/hud/passive_bar.h"

#include <cmath>

#include "battle/hud/hud_parts.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/ui/graphics.h"

namespace {

int RemainingSeconds(const Timer& timer) {
    // Rounding up keeps a 1 on display while 0.2 seconds remain. A timer that isn't running gives
    // 0, which Number::Show turns into an empty text.
    return timer.IsRunning() ? int(std::ceil(timer.Remaining())) : 0;
}

}  // namespace

PassiveBar::Slot::Slot(const HudParts& parts, const std::string& path)
    : icon(parts, path),
      cooldownShade(parts.Get<Image>(path + "/cooldownShade")),
      gauge(parts.Get<Image>(path + "/gauge")),
      cooldown{parts.Get<Label>(path + "/seconds")},
      duration{parts.Get<Label>(path + "/duration")},
      stack{parts.Get<Label>(path + "/stack")},
      glint(parts.Get<Particles>(path + "/glint")),
      flash(parts.Get<Particles>(path + "/flash")) {}

void PassiveBar::Number::Show(int number) {
    // Drawing repeats all the time, but the text is set only when the number differs.
    if (shown == number) return;
    shown = number;
    label->SetText(number > 0 ? std::to_string(number) : "");
}

PassiveBar::PassiveBar(const HudParts& parts, const Combat& combat) : combat_(combat) {
    for (const char* path : {"skillBar/passive1", "skillBar/passive2"}) setSlots_.emplace_back(parts, path);
    // In Horde Night, the passive slots follow the active ones.
    for (size_t i = 0; i < PassiveSlots::Count; ++i)
        nightSlots_.emplace_back(parts, "nightSkills/[" + std::to_string(Skills::NightSlotCount + i) + "]");
}

void PassiveBar::Draw() {
    std::vector<Slot>& slots = combat_.field.rules.skillsFromCards ? nightSlots_ : setSlots_;
    for (size_t i = 0; i < slots.size(); ++i) Draw(slots[i], i);
}

void PassiveBar::Draw(Slot& slot, size_t index) {
    const PassiveSlots& passives = combat_.hero.passives;
    const Passive* passive = passives.At(index);
    slot.icon.Show(GoodsType::PassiveSkill, passive ? passive->Skill().id : -1);

    // An empty slot is drawn from a default gauge, so the code below needs no check for a missing
    // passive.
    PassiveGauge gauge = passive ? passive->Gauge() : PassiveGauge{};
    // While the cooldown after a switch runs, it is shown in place of the passive's own. The gauge
    // is a copy, so the passive itself keeps its timer.
    if (passive && passives.SwitchCooldown().IsRunning()) gauge.cooldownTimer = passives.SwitchCooldown();
    // Both numbers are in the middle of the slot, so the cooldown is shown only after the effect has ended.
    const bool lasting = gauge.durationTimer.IsRunning(),
               coolingDown = gauge.cooldownTimer.IsRunning() && !lasting;
    slot.gauge->fillFraction = lasting ? gauge.durationTimer.Progress() : 0;
    // The shade shrinks as the cooldown goes on: after 30 % of it, 0.7 of the slot is covered.
    slot.cooldownShade->fillFraction = coolingDown ? 1 - gauge.cooldownTimer.Progress() : 0;
    slot.duration.Show(RemainingSeconds(gauge.durationTimer));
    // With 3.2 seconds of effect and 8 of cooldown left, only the 4 of the duration is shown.
    slot.cooldown.Show(coolingDown ? RemainingSeconds(gauge.cooldownTimer) : 0);
    slot.stack.Show(gauge.stack);

    // Play and Stop are called only when the state changes, not at every drawing.
    if (slot.isGlinting != gauge.active) {
        slot.isGlinting = gauge.active;
        if (gauge.active)
            slot.glint->Play();
        else
            slot.glint->Stop();
    }
    // Several activations since the last drawing give a single flash. If the count has dropped,
    // there is no flash, and the lower count becomes the new starting point.
    if (slot.activations < gauge.activations) {
        slot.flash->Play();
        Tween::Scale(slot.icon.Icon(), {1, 1}, 0.3f).StartFrom(1.45f).SetEase(Ease::OutBack);
    }
    slot.activations = gauge.activations;
}
