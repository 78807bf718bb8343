/*
 * Writes the state of a Horde Night into labels and a gauge that the constructor looks up once.
 * The panel stores no values itself, so each call simply replaces what is displayed. Reset clears
 * all but the time, which stays until the next ShowTime.
 */
#include "battle/hud/night_panel.h"

#include "battle/hud/hud_parts.h"
#include "core/format_string.h"
#include "engine/draw/particles.h"
#include "engine/ui/graphics.h"

NightPanel::NightPanel(const HudParts& parts)
    : time_(parts.Get<Label>("nightInfo/time")),
      map_(parts.Get<Label>("nightInfo/map")),
      kills_(parts.Get<Label>("nightInfo/kills")),
      level_(parts.Get<Label>("nightGauge/badge/level")),
      gauge_(parts.Get<Image>("nightGauge/room/fill")),
      edge_(parts.Find("nightGauge/room/edge")),
      levelUpLight_(parts.Get<Particles>("nightGauge/newLevel")) {}

void NightPanel::Reset() {
    ShowMap({});
    ShowKills(0, 0);
    ShowLevel(0);
    levelUpLight_->Stop(true);
}

void NightPanel::ShowMap(const std::string& name) {
    map_->SetText(name);
}

void NightPanel::ShowTime(int seconds) {
    time_->SetText(FormatString::TextSeconds(seconds));
}

void NightPanel::ShowKills(int kills, float fraction) {
    kills_->SetText(std::to_string(kills));
    gauge_->fillFraction = fraction;
    // An empty gauge has no filling whose end could shine.
    edge_->SetActive(fraction > 0);
    // The edge moves with the filling: at a fraction of 0.25 and a height of 200 it is at 50.
    edge_->SetAnchoredPosition({0, fraction * gauge_->object->LocalRect().height});
}

void NightPanel::ShowLevel(int level) {
    level_->SetText(std::to_string(level));
}

void NightPanel::ShowLevelUp() {
    levelUpLight_->Play();
}

void NightPanel::HideLevelUp() {
    levelUpLight_->Stop();
}
