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

int SecondsLeft(const Timer& timer) {
    return timer.Running() ? int(std::ceil(timer.Left())) : 0;
}

}  // namespace

PassiveBar::Place::Place(const HudParts& parts, const std::string& path)
    : face(parts, path),
      cover(parts.Get<Image>(path + "/cover")),
      gauge(parts.Get<Image>(path + "/gauge")),
      waits{parts.Get<Label>(path + "/seconds")},
      lasts{parts.Get<Label>(path + "/duration")},
      stack{parts.Get<Label>(path + "/stack")},
      glint(parts.Get<Particles>(path + "/glint")),
      flash(parts.Get<Particles>(path + "/flash")) {}

void PassiveBar::Number::Show(int number) {
    if (shown == number) return;
    shown = number;
    label->SetText(number > 0 ? std::to_string(number) : "");
}

PassiveBar::PassiveBar(const HudParts& parts, const Combat& combat) : combat_(combat) {
    for (const char* path : {"skillBar/passive1", "skillBar/passive2"}) preset_.emplace_back(parts, path);
    for (size_t i = 0; i < PassiveSlots::Count; ++i)
        night_.emplace_back(parts, "nightSkills/[" + std::to_string(Skills::NightSlots + i) + "]");
}

void PassiveBar::Draw() {
    std::vector<Place>& slots = combat_.field.rules.pickedSkills ? night_ : preset_;
    for (size_t i = 0; i < slots.size(); ++i) Draw(slots[i], i);
}

void PassiveBar::Draw(Place& slot, size_t index) {
    const PassiveSlots& passives = combat_.hero.passives;
    const Passive* passive = passives.In(index);
    slot.face.Show(GoodsType::PassiveSkill, passive ? passive->Skill().id : -1);

    PassiveGauge gauge = passive ? passive->Gauge() : PassiveGauge{};
    if (passive && passives.Waiting().Running()) gauge.cooling = passives.Waiting();
    // Both numbers are in the middle of the slot, so only the one that ends first is shown.
    const bool active = gauge.lasting.Running(), coolingDown = gauge.cooling.Running() && !active;
    slot.gauge->amount = active ? gauge.lasting.Part() : 0;
    slot.cover->amount = coolingDown ? 1 - gauge.cooling.Part() : 0;
    slot.lasts.Show(SecondsLeft(gauge.lasting));
    slot.waits.Show(coolingDown ? SecondsLeft(gauge.cooling) : 0);
    slot.stack.Show(gauge.stack);

    if (slot.glints != gauge.atWork) {
        slot.glints = gauge.atWork;
        if (gauge.atWork)
            slot.glint->Play();
        else
            slot.glint->Stop();
    }
    if (slot.firings < gauge.firings) {
        slot.flash->Play();
        Tween::Scale(slot.face.Icon(), {1, 1}, 0.3f).From(1.45f).With(Ease::OutBack);
    }
    slot.firings = gauge.firings;
}
