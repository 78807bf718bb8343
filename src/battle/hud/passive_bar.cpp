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
    for (size_t slot = 0; slot < PassiveSlots::Count; ++slot)
        night_.emplace_back(parts, "nightSkills/[" + std::to_string(Skills::NightSlots + slot) + "]");
}

void PassiveBar::Draw() {
    std::vector<Place>& places = combat_.field.rules.pickedSkills ? night_ : preset_;
    for (size_t slot = 0; slot < places.size(); ++slot) Draw(places[slot], slot);
}

void PassiveBar::Draw(Place& place, size_t slot) {
    const PassiveSlots& slots = combat_.hero.passives;
    const Passive* passive = slots.In(slot);
    place.face.Show(GoodsType::PassiveSkill, passive ? passive->Skill().id : -1);

    PassiveGauge gauge = passive ? passive->Gauge() : PassiveGauge{};
    if (passive && slots.Waiting().Running()) gauge.cooling = slots.Waiting();
    // Both numbers have the middle of the slot: the one that ends first is told.
    const bool lasts = gauge.lasting.Running(), waits = gauge.cooling.Running() && !lasts;
    place.gauge->amount = lasts ? gauge.lasting.Part() : 0;
    place.cover->amount = waits ? 1 - gauge.cooling.Part() : 0;
    place.lasts.Show(SecondsLeft(gauge.lasting));
    place.waits.Show(waits ? SecondsLeft(gauge.cooling) : 0);
    place.stack.Show(gauge.stack);

    if (place.glints != gauge.atWork) {
        place.glints = gauge.atWork;
        if (gauge.atWork)
            place.glint->Play();
        else
            place.glint->Stop();
    }
    if (place.firings < gauge.firings) {
        place.flash->Play();
        Tween::Scale(place.face.Icon(), {1, 1}, 0.3f).From(1.45f).With(Ease::OutBack);
    }
    place.firings = gauge.firings;
}
