#include "battle/hud/night_panel.h"

#include "battle/hud/hud_parts.h"
#include "core/format_string.h"
#include "engine/draw/particles.h"
#include "engine/ui/graphics.h"

NightPanel::NightPanel(const HudParts& parts)
    : time_(parts.Get<Label>("hordeNightInfo/txtTime")),
      map_(parts.Get<Label>("hordeNightInfo/txtMap")),
      kills_(parts.Get<Label>("hordeNightInfo/txtValue")),
      gauge_(parts.Get<Image>("CanvasGauge/Fill")),
      gas_(parts.Get<Particles>("CanvasGauge/gas")) {}

void NightPanel::Reset() {
    ShowMap({});
    ShowKills(0, 0);
    gas_->Stop(true);
}

void NightPanel::ShowMap(const std::string& name) {
    map_->SetText(name);
}

void NightPanel::ShowTime(int seconds) {
    time_->SetText(FormatString::TextSeconds(seconds));
}

void NightPanel::ShowKills(int kills, float gauge) {
    kills_->SetText(std::to_string(kills));
    gauge_->amount = gauge;
}

void NightPanel::ShowLevelUp() {
    gas_->Play();
}
