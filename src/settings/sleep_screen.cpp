/*
 * Covers the idle fight with a dim screen that shows the time asleep, the stage and the battery.
 * Opened takes holds that mute the sound, hide the battle and lower the frame rate, and Closed
 * gives them back. The slider brightens the screen, and pulling it far enough starts WakeUp, which
 * plays an animation and then closes the screen. The flag asleep_ is true from Opened until waking
 * begins, and the slider's handlers depend on it.
 */
#include "settings/sleep_screen.h"

#include <fmt/format.h>

#include <cmath>

#include "battle/hud/battle_switches.h"
#include "core/format_string.h"
#include "core/preferences.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "platform/device.h"
#include "session/net/server_client.h"
#include "store/families/player.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(SleepScreen)

namespace {

constexpr float WakeUpFraction = 0.95f;  // The slider's value that wakes the screen up.
constexpr float MinBrightness = 0.5f;
constexpr float WakingTimeScale = 1.5f, WakingSeconds = 1.5f;

// 3725 seconds give 1 hour, 3725 / 60 % 60 = 2 minutes and 5 seconds.
std::string DurationText(int seconds) {
    const int hours = seconds / 3600;
    return fmt::format("{:0>2} : {:02} : {:02}", FormatString::TextInt(hours), seconds / 60 % 60,
                       seconds % 60);
}

}  // namespace

void SleepScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("shown/time", time_);
    bind.Part("shown/stage/value", stage_);
    bind.Part("battery", battery_);
    bind.Part("battery/label", batteryText_);
    bind.Part("wake", slider_);
    bind.Part("shown", dimmedGroup_);
    bind.Part("sleeper", heroFigure_);
    bind.On("Grip", this, &SleepScreen::OnSliderPressed);
    bind.On("Slide", this, &SleepScreen::OnSliderMoved);
    bind.On("LetGo", this, &SleepScreen::OnSliderReleased);
}

// Called every second after five minutes without input.
void SleepScreen::EveryIdleSecond() {
    if (!IsOpen() && Preferences::IsOn(Switch::AutoSleep)) Open();
}

void SleepScreen::EverySecond() {
    if (IsOpen()) Draw();
}

void SleepScreen::Opened(const ScreenArguments&) {
    // Opening the screen again while it is asleep must not restart the clock or take the holds a
    // second time.
    if (std::exchange(asleep_, true)) return;
    openedAt_ = Time::RealSeconds();
    mute_ = Mixer::SilenceAll();
    battleHidden_ = BattleSwitches::HideBattle();
    ServerClient::Instance().SetUnattended(true);
    PopupLayer::SetVisible(false);
    heroFigure_->object->SetActive(true);
    heroFigure_->timeScale = 1;
    heroFigure_->Play("idle", true);
    // Puts the slider at its start, dims the screen and lowers the frame rate. This works only
    // because asleep_ is already true.
    OnSliderReleased();
    Draw();
}

// Undoes everything that Opened changed outside this screen, whichever way the screen was closed.
void SleepScreen::Closed() {
    asleep_ = false;
    battleHidden_.Release();
    ServerClient::Instance().SetUnattended(false);
    PopupLayer::SetVisible(true);
    mute_.Release();
    lowestFrameRate_.Release();
    heroFigure_->object->SetActive(false);
}

void SleepScreen::Draw() {
    const int stage = DataHandler::PlayData->curStage;
    time_->SetText(DurationText(int(Time::RealSeconds() - openedAt_)));
    // Stage 1203 is shown as 12-3.
    stage_->SetText(fmt::format("{}-{}", stage / 100, stage % 100));

    const std::optional<float> charge = Service<Device>::Get().BatteryLevel();
    // A device that reports no charge shows no battery, and the rest of the screen is already
    // drawn by then.
    battery_->object->SetActive(charge.has_value());
    if (!charge) return;
    battery_->Set(*charge, false);
    batteryText_->SetText(fmt::format("{}%", std::lround(*charge * 100)));
}

// Darkens the figure's color. With a lower alpha its parts would show through each other.
void SleepScreen::SetBrightness(float brightness) {
    dimmedGroup_->alpha = brightness;
    heroFigure_->color = {brightness, brightness, brightness, 1};
}

void SleepScreen::OnSliderPressed() {
    sliderHeld_ = true;
    // Lets frames come faster while the slider is being dragged.
    lowestFrameRate_.Release();
}

void SleepScreen::OnSliderMoved(float fraction) {
    // Maps 0 to 0.5, 0.5 to 0.75 and 1 to full brightness.
    SetBrightness(MinBrightness + (1 - MinBrightness) * fraction);
    // Only a held slider wakes the screen, and only once, because WakeUp clears asleep_ at its
    // start.
    if (fraction >= WakeUpFraction && sliderHeld_ && asleep_) WakeUp();
}

void SleepScreen::OnSliderReleased() {
    sliderHeld_ = false;
    // Once waking has begun, letting go must not pull the slider back or dim the screen again.
    if (!asleep_) return;
    slider_->Set(0, false);
    // Called directly to set the brightness that belongs to the slider's new position.
    OnSliderMoved(0);
    if (!lowestFrameRate_) lowestFrameRate_ = FrameRate::KeepLowest();
}

// Uses real time, because game time may be stopped behind a message.
Routine SleepScreen::WakeUp() {
    // Cleared before the wait, so that further slider events during the animation change neither
    // the slider nor the frame rate.
    asleep_ = false;
    const Hold cover = InputCover::ShowForPause(WakingSeconds);
    slider_->Set(1, false);
    SetBrightness(1);
    // At this speed the 1.5 seconds of waiting cover 2.25 seconds of the animation.
    heroFigure_->timeScale = WakingTimeScale;
    heroFigure_->Play("wakeup", false);
    co_await RealSeconds(WakingSeconds);
    // An ordinary close is refused by ConfirmClose, so the screen has to be forced.
    ForceClose();
}
