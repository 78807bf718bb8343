#include "ui/plan/plan_screen.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/amounts.h"
#include "ui/plan/power_plate.h"
#include "ui/popups/help_popup.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(PlanScreen)

namespace {

constexpr float Coming = 0.18f, Going = 0.12f, Turning = 0.12f;
constexpr float SheetWay = 420, RailWay = -180, PageWay = 24;
constexpr int RoomyTabs = 5;
constexpr float CloseTabs = 4;

void Fade(Object* part, float alpha) {
    if (auto* group = part->Get<Group>()) group->alpha = alpha;
}

}  // namespace

void PlanScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    view_.Bind(bind);
    bind.Value("live", live_);
    bind.Part("dimmer", dimmer_);
    bind.Part("ground", backdrop_);
    bind.Part("frame", frame_);
    bind.Part("sheet", sheet_);
    bind.Part("stage", stage_);
    bind.Part("stage/avatar", avatar);
    bind.Part("railBack", railBack_);
    bind.Part("rail", rail);
    bind.Part("head", head_);
    bind.Part("head/helpButton", help_);
    Button* close = nullptr;
    bind.Part("head/closeButton", close);
    if (close) close->subject = [this] { return std::to_string(TopView()); };
    bind.Part("head/amounts", amounts);
    bind.On("Jump", this, &PlanScreen::Jump);
    bind.On("Help", [this](const HandlerValue&) {
        ButtonSound::Play();
        HelpPopup::Open(LocalizationText::GetText(HelpKey()));
    });
    if (const auto plates = stage_->All<PowerPlate>(); !plates.empty()) power = plates.front();

    frameHome_ = frame_->Anchored();
    dimmerHome_ = dimmer_->Anchored();
    dimmerSize_ = dimmer_->Rectangle().size;
    sheetHome_ = sheet_->Anchored();
    railHome_ = rail->object->Anchored();
    if (auto& layout = *rail->object->Get<LayoutGroup>();
        rail->object->ChildCount() > RoomyTabs && layout.kind == LayoutGroup::Kind::Vertical)
        layout.spacing.y = CloseTabs;
    rail->mayChoose = [this](int) { return !Busy(); };
    rail->onChoose = [this](int) {
        if (entering_) return;
        EnterTab();
        TurnPage();
    };
    SwitchParts(false);
}

void PlanScreen::Tapped(const std::function<void()>& action) {
    ButtonSound::Play();
    action();
    Refresh();
}

void PlanScreen::OnTap(Binder& bind, std::string_view name, std::function<void()> action) {
    bind.On(name, [this, action = std::move(action)](const HandlerValue&) {
        if (!Busy()) Tapped(action);
    });
}

void PlanScreen::EverySecond() {
    if (live_ && IsPresent() && !Busy()) Refresh();
}

// Inactive parts take no steps, so a closed screen costs no time.
void PlanScreen::SwitchParts(bool active) {
    for (Object* part : {sheet_, stage_, rail->object, head_}) part->SetActive(active);
    railBack_->SetActive(active && rail->Count() > 0);
}

void PlanScreen::Opened(const Opening& opening) {
    object->Get<Canvas>()->Fit();  // A list must know its height to scroll to the selected row.
    SwitchParts(true);
    DrawRail();
    entering_ = true;
    for (int tab = 0; tab < rail->Count(); ++tab)
        if (std::ranges::count(rail->At(tab).view.jumps, opening.jump) > 0) rail->Choose(tab);
    entering_ = false;
    EnterTab();
}

void PlanScreen::EnterTab() {
    amounts->Show(TabView().amounts.empty() ? view_.amounts : TabView().amounts);
    help_->SetActive(!HelpKey().empty());
    ShowBackdrop(TabView().backdrop.empty() ? view_.backdrop : TabView().backdrop);
    TabEntered();
    Refresh();
}

// The picture is loaded while the screen opens, and released when it has closed. Its mirror image fills the
// room to its left, which a camera hole may cover.
void PlanScreen::ShowBackdrop(const std::string& picture) {
    if (backdropShown_ == picture) return;
    backdropShown_ = picture;
    backdrop_->SetActive(false);
    for (Image* image : backdrop_->All<Image>()) image->SetSprite(SpriteRef());
    if (picture.empty()) return;
    Pictures::AskPicture(picture, [this, alive = Ref<PlanScreen>(this), picture](const SpriteRef& sprite) {
        if (!alive || backdropShown_ != picture || !sprite) return;
        for (Image* image : backdrop_->All<Image>()) image->SetSprite(sprite);
        backdrop_->SetActive(true);
    });
}

int PlanScreen::Code() const {
    return TabView().code != 0 ? TabView().code : GameScreen::Code();
}

bool PlanScreen::Badge() const {
    for (int tab = 0; tab < std::max(1, rail->Count()); ++tab)
        if (TabLock(tab).empty() && TabBadge(tab)) return true;
    return false;
}

void PlanScreen::Refresh() {
    if (!IsOpen()) return;
    DrawRail();
    Draw();
}

void PlanScreen::DrawRail() {
    for (int tab = 0; tab < rail->Count(); ++tab) {
        TabButton& button = rail->At(tab);
        button.SetLock(TabLock(tab));
        button.SetBadge(!button.Locked() && TabBadge(tab));
    }
}

Routine PlanScreen::WatchRail() {
    for (;;) {
        co_await RealSeconds(1);
        DrawRail();
    }
}

void PlanScreen::Jump(eMoveType jump) {
    if (!Busy()) Router::JumpOrExplain(jump);
}

void PlanScreen::Cheer() {
    avatar->Play(Avatar::Gesture::Hop);
}

void PlanScreen::Pose() {
    avatar->Play(Avatar::Gesture::Pose);
}

void PlanScreen::Present(bool present) {
    motion_.Kill();
    turning_.Finish();
    watching_.Stop();
    object->Get<Canvas>()->touchable = present;
    if (present) {
        // Another screen covered this one, where the player may have got or spent something.
        const bool wasCovered = !sheet_->ActiveSelf();
        GameScreen::Present(true);
        SwitchParts(true);
        if (wasCovered) Refresh();
        Slide(way_);
        avatar->Play(Avatar::Gesture::Enter);
        watching_ = WatchRail();
    }
    const auto slide = [this, from = way_, to = present ? 1.f : 0.f](float progress) {
        Slide(progress < 1 ? from + (to - from) * progress : to);
    };
    motion_ = Tween::Run(object, present ? Coming : Going, slide).OnRealTime().OnDone([this, present] {
        ViewChanges::Note();
        if (present) return;
        GameScreen::Present(false);
        SwitchParts(false);
        if (!IsOpen()) ShowBackdrop({});
    });
}

// The parts ignore touches while they slide, so that a second tap on the button that opened the screen buys
// nothing.
void PlanScreen::Slide(float progress) {
    way_ = progress;
    const Vec2 offset{SheetWay * (1 - progress), 0};
    frame_->SetAnchored(frameHome_ + offset);
    dimmer_->SetAnchored(dimmerHome_ + offset / 2);  // Covers the same area as the frame.
    dimmer_->SetSize(dimmerSize_ + offset);
    sheet_->SetAnchored(sheetHome_ + offset);
    rail->object->SetAnchored(railHome_ + Vec2{RailWay * (1 - progress), 0});
    for (Object* part : {dimmer_, backdrop_, frame_, sheet_, stage_, railBack_, rail->object, head_})
        Fade(part, std::min(1.f, 0.05f + 1.5f * progress));
    for (Object* part : {sheet_, stage_, rail->object}) part->Get<Group>()->touchable = progress == 1;
}

void PlanScreen::TurnPage() {
    if (way_ < 1) return;
    turning_.Kill();
    const auto turn = [this](float progress) {
        sheet_->SetAnchored(sheetHome_ + Vec2{PageWay * (1 - progress), 0});
        Fade(sheet_, 0.3f + 0.7f * progress);
    };
    turn(0);
    turning_ = Tween::Run(sheet_, Turning, turn).OnRealTime();
}
