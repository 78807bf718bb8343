/*
 * Fills a list with the hero's level and stats, and redraws it whole after each strength or
 * level-up change. The listeners run only between Shown and Hidden, so Shown also draws once, to
 * catch up with what changed while the panel was hidden.
 */
#include "growth/enhance/stat_totals_panel.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/stat_line.h"
#include "store/families/player.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/info_lines.h"

REGISTER_COMPONENT(StatTotalsPanel)

void StatTotalsPanel::Bind(Binder& bind) {
    bind.Part("lines", lines_);
    bind.On("ToggleStats", this, &StatTotalsPanel::Toggle);
}

void StatTotalsPanel::Toggle() {
    ButtonSound::Play();
    object->SetActive(!IsShown());
    ViewChanges::Add();
}

void StatTotalsPanel::Shown() {
    strengthListener_ = Changes::Listen(Change::Strength, [this](int) { Draw(); });
    levelListener_ = Changes::Listen(Change::LevelUp, [this](int) { Draw(); });
    Draw();
}

void StatTotalsPanel::Hidden() {
    strengthListener_.Stop();
    levelListener_.Stop();
}

void StatTotalsPanel::Draw() {
    lines_->Clear();
    StatLine{"stat_kind_top1", std::to_string(DataHandler::PlayData->playerLv)}.AddTo(*lines_);
    StatLine::Of(Stat::Power).AddTo(*lines_);
    // Explains the letters after large numbers.
    auto* letterNote = lines_->AddLine("TextLine").Get<Label>();
    letterNote->SetKey("stat_letters");
    letterNote->color = TextColors::Note;
    lines_->AddSeparator();
    // Relies on the order of the Stat enum: each value from Attack through BoltFactory gets a
    // line, so a stat inserted between the two appears here without a change.
    for (int stat = int(Stat::Attack); stat <= int(Stat::BoltFactory); ++stat)
        StatLine::Of(static_cast<Stat>(stat)).AddTo(*lines_);
}
