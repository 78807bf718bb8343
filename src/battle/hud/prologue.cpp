/*
 * Plays a comic whose panels lie grouped in pages. Play flattens the pages into one list, shows
 * the first panel after a delay and then waits for finished_, which Finish sets. ShowNext is the
 * only way forward: it checks the tap time, advances the count and hands the panel to ShowPanel,
 * or ends the comic when none is left.
 */
#include "battle/hud/prologue.h"

#include "assets/sounds.h"
#include "core/global.h"
#include "data/records/stages.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/player.h"

REGISTER_COMPONENT(Prologue)

using DataHandler::PlayerTotalRecord;

namespace {

constexpr float FadeSeconds = 1;
constexpr float PanelSeconds = 1;  // Taps are ignored until a panel has been shown this long.

}  // namespace

bool Prologue::IsDue() {
    // A player of level 2 or above doesn't get the comic, even if it isn't marked as read.
    return !Global::SkipTitle && !PlayerTotalRecord->prologueRead && DataHandler::PlayData->playerLv < 2;
}

void Prologue::Bind(Binder& bind) {
    bind.Part("", canvas_);
    bind.Part("sheet", sheet_);
    bind.Part("sheet/pages", pages_);
    bind.On("Next", this, &Prologue::ShowNext);
    bind.On("Skip", this, &Prologue::Finish);
}

Routine Prologue::Play() {
    for (int page = 0; page < pages_->ChildCount(); ++page)
        for (int i = 0; i < pages_->Child(page)->ChildCount(); ++i)
            panels_.push_back(pages_->Child(page)->Child(i));
    canvas_->SetEnabled(true);
    Sounds::PlayMusic(BGM::robot);
    nextTapTime_ = Time::GameSeconds() + FadeSeconds;
    // The first panel comes without a tap. If a tap has shown it already, the count is no longer 0
    // and nothing more happens.
    Delay(FadeSeconds, [this] {
        if (shownCount_ == 0) ShowNext();
    });
    co_await Until([this] { return finished_; });
}

void Prologue::ShowNext() {
    if (finished_ || Time::GameSeconds() < nextTapTime_) return;
    // The tap after the last panel ends the comic: with 3 panels, the fourth accepted call
    // finishes.
    if (shownCount_ == panels_.size()) return Finish();
    Sounds::PlayInterface(SoundName::ButtonPress);
    nextTapTime_ = Time::GameSeconds() + PanelSeconds;
    ShowPanel(panels_[shownCount_++]);
}

// Adds a panel to those that its page already shows, and hides the other pages.
void Prologue::ShowPanel(Object* panel) {
    for (int i = 0; i < pages_->ChildCount(); ++i)
        pages_->Child(i)->SetActive(pages_->Child(i) == panel->Parent());
    Image* picture = panel->Child("frame")->Child("picture")->Get<Image>();
    Pictures::LoadPictureAsync("story/" + panel->Name(),
                               [picture = Ref<Image>(picture), panel](const SpriteRef& sprite) {
                                   // The comic can be destroyed while the picture loads. The Ref
                                   // is then empty, and the raw panel pointer must not be used
                                   // either. The panel is activated only here, so it never appears
                                   // before its picture is set.
                                   if (!picture) return;
                                   picture->SetSprite(sprite);
                                   panel->SetActive(true);
                                   Tween::Scale(panel, {1, 1}, 0.3f).StartFrom(0.8f).SetEase(Ease::OutBack);
                               });
}

void Prologue::Finish() {
    // The buttons can call this again during the fade. Only the first call may save the mark and
    // start the fade.
    if (std::exchange(finished_, true)) return;
    Sounds::PlayInterface(SoundName::ButtonPress);
    PlayerTotalRecord->prologueRead = true;
    DataHandler::MarkCountersChanged();
    Tween::Fade(sheet_, 0, FadeSeconds).OnDone([this] { object->Destroy(); });
}
