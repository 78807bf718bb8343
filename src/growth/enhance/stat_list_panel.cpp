/*
 * Shows or hides a list of the hero's stats at the tap of a button. Shown starts listening for
 * changes of strength and level, which rebuild the lines, and Hidden stops it, so that a hidden
 * list isn't redrawn.
 */
#include "growth/enhance/stat_list_panel.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/stats.h"
#include "store/families/player.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/lines.h"

REGISTER_COMPONENT(StatListPanel)

void StatListPanel::Bind(Binder& bind) {
    bind.Part("lines", lines_);
    bind.On("ToggleStats", this, &StatListPanel::Toggle);
}

void StatListPanel::Toggle() {
    ButtonSound::Play();
    object->SetActive(!IsShown());
    ViewChanges::Note();
}

void StatListPanel::Shown() {
    strength_ = Changes::Listen(Change::Strength, [this](int) { Draw(); });
    level_ = Changes::Listen(Change::LevelUp, [this](int) { Draw(); });
    Draw();
}

void StatListPanel::Hidden() {
    strength_.Stop();
    level_.Stop();
}

void StatListPanel::Draw() {
    lines_->Clear();
    StatLine{"stat_kind_top1", std::to_string(DataHandler::PlayData->playerLv)}.AddTo(*lines_);
    StatLine::Of(Stat::Power).AddTo(*lines_);
    auto* letters = lines_->Add("TextLine").Get<Label>();
    letters->SetKey("stat_letters");
    letters->color = Ink::Note;
    lines_->Rule();
    // Walks the enum by number, so the lines follow the order of Stat from Attack to BoltFactory,
    // and a value added between them gets a line too.
    for (int stat = int(Stat::Attack); stat <= int(Stat::BoltFactory); ++stat)
        StatLine::Of(static_cast<Stat>(stat)).AddTo(*lines_);
}
