/*
 * Runs the life of a full screen: Bind records where the moving parts rest, Opened picks the tab,
 * and SetPresent slides the parts in or out. Each tab entry goes through EnterTab, which sets
 * amounts, help and backdrop, then calls TabEntered and Refresh, and Refresh updates the rail
 * before it draws. The slide and the page turn both write the sheet's position and alpha, so a
 * slide ends a running page turn, and no page turn starts during a slide. slideProgress_ outlives
 * each tween, so a reversed slide continues from where the last one stopped.
 */
#include "ui/plan/plan_screen.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/amounts.h"
#include "ui/plan/tab_panel.h"
#include "ui/popups/help_popup.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(PlanScreen)

namespace {

constexpr float OpenSeconds = 0.18f, CloseSeconds = 0.12f, PageTurnSeconds = 0.12f;
constexpr float SheetSlideDistance = 420, RailSlideDistance = -180, PageTurnDistance = 24;
constexpr int MaxTabsWithDefaultSpacing = 5;
constexpr float ManyTabsSpacing = 4;

void SetAlpha(Object* part, float alpha) {
    if (auto* group = part->Get<Group>()) group->alpha = alpha;
}

}  // namespace

void PlanScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    screenSettings_.Bind(bind);
    bind.Value("live", redrawsEverySecond_);
    bind.Part("dimmer", dimmer_);
    bind.Part("ground", backdrop_);
    bind.Part("frame", frame_);
    bind.Part("sheet", sheet_);
    bind.Part("stage", stage_);
    bind.Part("stage/avatar", avatar);
    bind.Part("railBack", railBackground_);
    bind.Part("rail", rail);
    bind.Part("head", head_);
    bind.Part("head/helpButton", helpButton_);
    Button* close = nullptr;
    bind.Part("head/closeButton", close);
    // On some screens this button closes one view after the other. DoubleTapFilter must know which is next.
    if (close) close->describeAction = [this] { return std::to_string(TopViewCode()); };
    bind.Part("head/amounts", amounts);
    bind.On("Jump", this, &PlanScreen::Jump);
    bind.On("Help", [this](const HandlerValue&) {
        ButtonSound::Play();
        HelpPopup::Open(LocalizationText::GetText(HelpKey()));
    });

    // The rest positions are read here, before any slide has moved a part. All later positions are
    // computed from them, so offsets never add up over repeated slides.
    frameRestPosition_ = frame_->AnchoredPosition();
    dimmerRestPosition_ = dimmer_->AnchoredPosition();
    dimmerRestSize_ = dimmer_->GetPlacement().size;
    sheetRestPosition_ = sheet_->AnchoredPosition();
    railRestPosition_ = rail->object->AnchoredPosition();
    // A vertical rail with six or more children gets the tighter spacing; with five it keeps that
    // of its layout.
    if (auto& layout = *rail->object->Get<LayoutGroup>();
        rail->object->ChildCount() > MaxTabsWithDefaultSpacing && layout.kind == LayoutGroup::Kind::Vertical)
        layout.spacing.y = ManyTabsSpacing;
    rail->canSelect = [this](int) { return !IsBusy(); };
    rail->onSelect = [this](int) {
        // Opened enters the tab itself after selecting it. Without this check the tab would be
        // entered twice and a page turn could play during opening.
        if (isSelectingFirstTab_) return;
        EnterTab();
        PlayPageTurn();
    };
    SetPartsActive(false);
}

void PlanScreen::RunTapAction(const std::function<void()>& action) {
    ButtonSound::Play();
    action();
    Refresh();
}

void PlanScreen::BindTap(Binder& bind, std::string_view name, std::function<void()> action) {
    bind.On(name, [this, action = std::move(action)](const HandlerValue&) {
        if (!IsBusy()) RunTapAction(action);
    });
}

void PlanScreen::EverySecond() {
    if (redrawsEverySecond_ && IsPresent() && !IsBusy()) Refresh();
}

// Inactive parts aren't updated, so those of a closed screen cost no time.
void PlanScreen::SetPartsActive(bool active) {
    for (Object* part : {sheet_, stage_, rail->object, head_}) part->SetActive(active);
    // A screen without tabs shows no empty rail background.
    railBackground_->SetActive(active && rail->Count() > 0);
}

void PlanScreen::Opened(const ScreenArguments& arguments) {
    object->Get<Canvas>()->FitToScreen();  // A list must know its height to scroll to the selected row.
    SetPartsActive(true);
    UpdateRail();
    isSelectingFirstTab_ = true;
    // Each tab that lists the jump is selected in turn, so the last match wins. Without a match,
    // the rail keeps its selection.
    for (int tab = 0; tab < rail->Count(); ++tab)
        if (std::ranges::count(rail->At(tab).settings.jumps, arguments.jump) > 0) rail->Select(tab);
    isSelectingFirstTab_ = false;
    // Called even if the selection didn't change, because the tab's contents must be set up at
    // each opening.
    EnterTab();
}

void PlanScreen::EnterTab() {
    // A tab's own setting replaces the screen's only if it isn't empty. The backdrop below and the
    // help key follow the same rule.
    amounts->Show(CurrentTabSettings().amounts.empty() ? screenSettings_.amounts
                                                       : CurrentTabSettings().amounts);
    helpButton_->SetActive(!HelpKey().empty());
    ShowBackdrop(CurrentTabSettings().backdrop.empty() ? screenSettings_.backdrop
                                                       : CurrentTabSettings().backdrop);
    TabEntered();
    Refresh();
}

// The picture is loaded while the screen opens, and released when it has closed. Its mirror images fill the
// space to its left, where the device may have a camera hole, and on wide screens to its right.
void PlanScreen::ShowBackdrop(const std::string& picture) {
    if (shownBackdrop_ == picture) return;
    // Noted before loading starts, so that a repeated request for the same picture returns early
    // and the callback can tell whether its picture is still wanted.
    shownBackdrop_ = picture;
    backdrop_->SetActive(false);
    for (Image* image : backdrop_->GetAll<Image>()) image->SetSprite(SpriteRef());
    if (picture.empty()) return;
    Pictures::LoadPictureAsync(picture,
                               [this, alive = Ref<PlanScreen>(this), picture](const SpriteRef& sprite) {
                                   // By the time the picture arrives, the screen may be gone or
                                   // may have asked for another one, or for none. A late result is
                                   // then dropped instead of replacing the newer picture.
                                   if (!alive || shownBackdrop_ != picture || !sprite) return;
                                   for (Image* image : backdrop_->GetAll<Image>()) image->SetSprite(sprite);
                                   backdrop_->SetActive(true);
                               });
}

int PlanScreen::Code() const {
    // A tab code of 0 means that the tab has none, and the screen's code applies.
    return CurrentTabSettings().code != 0 ? CurrentTabSettings().code : GameScreen::Code();
}

bool PlanScreen::HasBadge() const {
    // A screen without tabs is still asked once, as tab 0.
    for (int tab = 0; tab < std::max(1, rail->Count()); ++tab)
        if (TabLockReason(tab).empty() && TabHasBadge(tab)) return true;
    return false;
}

void PlanScreen::Refresh() {
    // Does nothing on a closed screen, so a change of language there draws nothing; EnterTab draws
    // at the next opening.
    if (!IsOpen()) return;
    UpdateRail();
    Draw();
}

void PlanScreen::UpdateRail() {
    for (int tab = 0; tab < rail->Count(); ++tab) {
        TabButton& button = rail->At(tab);
        button.SetLockReason(TabLockReason(tab));
        // A locked tab shows no red dot, in keeping with HasBadge.
        button.SetBadge(!button.IsLocked() && TabHasBadge(tab));
    }
}

// Loops without an end of its own; SetPresent stops it before each slide and starts it again only
// when the screen becomes present.
Routine PlanScreen::KeepRailUpdated() {
    for (;;) {
        co_await RealSeconds(1);
        UpdateRail();
    }
}

void PlanScreen::Jump(eMoveType jump) {
    if (!IsBusy()) Router::JumpOrExplain(jump);
}

void PlanScreen::PlayHop() {
    avatar->Play(Avatar::Gesture::Hop);
}

void PlanScreen::PlayPose() {
    avatar->Play(Avatar::Gesture::Pose);
}

void PlanScreen::SetPresent(bool present) {
    // Stops the slide where it is. If a closing slide is interrupted at 0.4, the opening one runs
    // from 0.4 to 1, still over the full OpenSeconds.
    slideTween_.Kill();
    // Finished rather than killed, so that the sheet isn't left shifted and half transparent.
    pageTurnTween_.Finish();
    railUpdates_.Stop();
    object->Get<Canvas>()->touchable = present;
    if (present) {
        // The player may have got or spent something on the screen that covered this one.
        const bool wasCovered = !sheet_->IsActiveSelf();
        GameScreen::SetPresent(true);
        SetPartsActive(true);
        // The parts are switched off only once a closing slide has ended. If that slide was
        // interrupted, the sheet is still active and isn't redrawn here.
        if (wasCovered) Refresh();
        SetSlideProgress(slideProgress_);
        avatar->Play(Avatar::Gesture::Enter);
        railUpdates_ = KeepRailUpdated();
    }
    const auto slide = [this, from = slideProgress_, to = present ? 1.f : 0.f](float progress) {
        // The last step uses the target itself, because SetSlideProgress enables touches only at
        // exactly 1 and a rounded sum could miss it.
        SetSlideProgress(progress < 1 ? from + (to - from) * progress : to);
    };
    slideTween_ =
        Tween::Run(object, present ? OpenSeconds : CloseSeconds, slide).UseRealTime().OnDone([this, present] {
            ViewChanges::Add();
            // The rest is for leaving: the base learns of it and the parts are switched off only
            // after they have slid out.
            if (present) return;
            GameScreen::SetPresent(false);
            SetPartsActive(false);
            // A screen that is merely covered keeps its backdrop for its return; a closed one
            // releases it.
            if (!IsOpen()) ShowBackdrop({});
        });
}

void PlanScreen::Destroyed() {
    for (TabPanel* panel : tabPanels_) panel->StopAllRoutines();
}

// The parts ignore touches while they slide, so that a second tap on the button that opened the screen buys
// nothing.
void PlanScreen::SetSlideProgress(float progress) {
    // At 0.5 the sheet is 210 to the right of its place, the rail 90 to the left, and alpha is
    // 0.8. Alpha reaches 1 at about 0.63, well before the parts arrive.
    slideProgress_ = progress;
    const Vec2 offset{SheetSlideDistance * (1 - progress), 0};
    frame_->SetAnchoredPosition(frameRestPosition_ + offset);
    dimmer_->SetAnchoredPosition(dimmerRestPosition_ + offset / 2);  // Its right edge moves with the frame.
    dimmer_->SetSize(dimmerRestSize_ + offset);
    sheet_->SetAnchoredPosition(sheetRestPosition_ + offset);
    rail->object->SetAnchoredPosition(railRestPosition_ + Vec2{RailSlideDistance * (1 - progress), 0});
    for (Object* part : {dimmer_, backdrop_, frame_, sheet_, stage_, railBackground_, rail->object, head_})
        SetAlpha(part, std::min(1.f, 0.05f + 1.5f * progress));
    for (Object* part : {sheet_, stage_, rail->object}) part->Get<Group>()->touchable = progress == 1;
}

void PlanScreen::PlayPageTurn() {
    // During a slide, SetSlideProgress sets the same position and alpha of the sheet, and the two
    // would overwrite each other.
    if (slideProgress_ < 1) return;
    pageTurnTween_.Kill();
    const auto turn = [this](float progress) {
        sheet_->SetAnchoredPosition(sheetRestPosition_ + Vec2{PageTurnDistance * (1 - progress), 0});
        SetAlpha(sheet_, 0.3f + 0.7f * progress);
    };
    // Applies the first state now, so that the new tab doesn't appear in place before it slides.
    turn(0);
    pageTurnTween_ = Tween::Run(sheet_, PageTurnSeconds, turn).UseRealTime();
}
