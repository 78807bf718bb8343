#include "social/guild/guild_square.h"

#include <algorithm>
#include <cmath>

#include "assets/looks/avatar.h"
#include "assets/looks/wandering_avatar.h"
#include "battle/hud/battle_switches.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "social/guild/emblem.h"
#include "social/guild/guild_screen.h"
#include "store/families/guild.h"
#include "store/families/player.h"

using DataHandler::guild;

namespace {

// Half the width of the ground that can scroll into the safe area. Its pictures reach 130 points further on
// each side.
constexpr float GroundHalfWidth = 1476;
constexpr Rect HeroArea{-1390, -230, 2710, 230};
constexpr Vec2 HeroStart{-630, -100};
constexpr float HeroSpeed = 700, MaxHeroStep = 100;  // Points per second, and per frame.

// The basin of the fountain: its center, and half its width and height.
constexpr Vec2 FountainCenter{-34, -165}, FountainRadii{140, 44};

// Seconds. The screen's animations end a little earlier.
constexpr double OpeningSeconds = 0.3, ClosingSeconds = 0.2;

// Moves a position out of the fountain, so that the hero walks around it.
Vec2 MoveOutOfFountain(Vec2 position) {
    const Vec2 offset = position - FountainCenter;
    const float across = offset.x / FountainRadii.x;
    if (std::abs(across) >= 1) return position;
    const float edge = FountainRadii.y * std::sqrt(1 - across * across);
    if (std::abs(offset.y) >= edge) return position;
    return {position.x, FountainCenter.y + (offset.y < 0 ? -edge : edge)};
}

// Loads a picture, and shows plain green until it is there.
void LoadPicture(Image* image, const char* key) {
    if (image->GetSprite()) return;
    image->color = {0.6f, 0.83f, 0.4f, 1};
    Pictures::LoadPictureAsync(key, [target = Ref<Image>(image)](const SpriteRef& picture) {
        if (!target || !picture) return;
        target->SetSprite(picture);
        target->color = Color::White();
    });
}

}  // namespace

void GuildSquare::Bind(Binder& bind) {
    bind.Part("stage/square", square_);
    for (const char* part : {"dimmer", "frame", "railBack"}) bind.Part(part, screenFrame_.emplace_back());
    bind.Part("ground", backdrop_);
    scrolledParts_.resize(2);
    bind.Part("stage/square/ground", scrolledParts_[0]);
    bind.Part("stage/square/world", scrolledParts_[1]);
    bind.Part("stage/square/ground/west", groundPicture_);
    bind.Part("stage/square/ground/park", parkPicture_);
    bind.Part("stage/square/world/houses/hall/emblem", emblem_);
    bind.Part("stage/square/world/figures/hero", hero_);
    crowd_.Bind(bind, "stage/square/world");
    bind.On("WalkSquare", this, &GuildSquare::WalkHero);
    bind.On("StopOnSquare", [this](const HandlerValue&) { hero_->object->Get<Avatar>()->SetWalking(false); });
}

void GuildSquare::Enter(eMoveType) {
    unloadRoutine_.Stop();
    if (!isSetUp_) {
        isSetUp_ = true;
        SetUp();
    }
    coveredPartsRoutine_ = HideCoveredParts();
}

void GuildSquare::PreloadPicture() {
    unloadRoutine_.Stop();
    LoadPicture(groundPicture_, "guild/square");
}

void GuildSquare::SetUp() {
    PreloadPicture();
    LoadPicture(parkPicture_, "guild/park");
    constexpr bool facesRight = true;
    hero_->MoveTo(HeroStart, facesRight);
    SetHeroPosition(HeroStart);
}

void GuildSquare::Draw() {
    emblem_->Show(*guild.joined);
    SquareCrowd::ShowNameAndRole(*hero_->object, DataHandler::PlayData->playerName, guild.membership->auth);
    crowd_.UpdateMembers();
}

void GuildSquare::Leave() {
    coveredPartsRoutine_.Stop();
    HideBattle(false);
    if (guildScreen_.IsOpen()) ShowFrame(true);
    hero_->object->Get<Avatar>()->SetWalking(false);
}

void GuildSquare::ShowFrame(bool shown) {
    for (Object* part : screenFrame_) part->SetActive(shown);
}

void GuildSquare::HideBattle(bool hidden) {
    battleHidden_ = hidden ? BattleSwitches::HideBattle() : Hold();
    backdrop_->alpha = hidden ? 0.f : 1.f;
}

// Hides everything behind the square while it covers the whole screen. While another screen covers the
// square, the battle is shown again, because it can be seen behind many screens.
Routine GuildSquare::HideCoveredParts() {
    const auto seen = [this] { return guildScreen_.IsPresent(); };
    const auto covered = [this] { return !guildScreen_.IsPresent(); };
    for (;;) {
        co_await Until(seen);
        co_await NextFrame();  // The screen has then shown all its parts.
        ShowFrame(false);
        co_await RealSeconds(OpeningSeconds);
        HideBattle(true);
        co_await Until(covered);
        HideBattle(false);
    }
}

void GuildSquare::ScreenClosed() {
    unloadRoutine_ = Unload();
}

// Frees pictures and figures when the closing animation has ended.
Routine GuildSquare::Unload() {
    co_await RealSeconds(ClosingSeconds);
    isSetUp_ = false;
    ShowFrame(true);
    for (Image* picture : {groundPicture_, parkPicture_}) picture->SetSprite(SpriteRef());
    crowd_.Clear();
}

void GuildSquare::WalkHero(Vec2 direction) {
    hero_->object->Get<Avatar>()->SetWalking(direction != Vec2{});
    SetHeroPosition(hero_->object->AnchoredPosition() +
                    direction * std::min(MaxHeroStep, HeroSpeed * Time::RealDelta()));
}

void GuildSquare::SetHeroPosition(Vec2 position) {
    position = MoveOutOfFountain(position);
    position.x = std::clamp(position.x, HeroArea.x, HeroArea.Right());
    position.y = std::clamp(position.y, HeroArea.y, HeroArea.Top());
    hero_->MoveTo(position);
    const float maxScroll = std::max(0.f, GroundHalfWidth - square_->LocalRect().width / 2);
    for (Object* part : scrolledParts_)
        part->SetAnchoredPosition(
            {std::clamp(-position.x, -maxScroll, maxScroll), part->AnchoredPosition().y});
}
