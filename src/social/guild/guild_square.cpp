#include "social/guild/guild_square.h"

#include <algorithm>
#include <cmath>

#include "assets/looks/avatar.h"
#include "assets/looks/stroller.h"
#include "battle/hud/battle_switches.h"
#include "core/format_string.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "social/guild/emblem.h"
#include "social/guild/guild_screen.h"
#include "social/guild/guild_texts.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "ui/kit/widgets/gauge.h"

using DataHandler::guild;

namespace {

constexpr float Edge = 1476;
constexpr Rect HeroRoom{-1390, -230, 2710, 230};
constexpr Vec2 HeroStart{-630, -100};
constexpr float HeroSpeed = 700, HeroStep = 100;  // Points per second, and per frame.

// The basin of the fountain: its center, and half its width and height.
constexpr Vec2 Fountain{-34, -165}, Basin{140, 44};

// Seconds of the screen's animations.
constexpr double OpeningSeconds = 0.3, ClosingSeconds = 0.2;

// Moves a position out of the fountain, so that the hero walks around it.
Vec2 BesideFountain(Vec2 position) {
    const Vec2 offset = position - Fountain;
    const float across = offset.x / Basin.x;
    if (std::abs(across) >= 1) return position;
    const float edge = Basin.y * std::sqrt(1 - across * across);
    if (std::abs(offset.y) >= edge) return position;
    return {position.x, Fountain.y + (offset.y < 0 ? -edge : edge)};
}

// Loads a picture, and shows plain green until it is there.
void ShowPicture(Image* image, const char* key) {
    if (image->GetSprite()) return;
    image->color = {0.6f, 0.83f, 0.4f, 1};
    Pictures::AskPicture(key, [target = Ref<Image>(image)](const SpriteRef& picture) {
        if (!target || !picture) return;
        target->SetSprite(picture);
        target->color = Color::White();
    });
}

}  // namespace

void GuildSquare::Bind(Binder& bind) {
    bind.Part("stage/square", square_);
    for (const char* part : {"dimmer", "frame", "railBack"}) bind.Part(part, frame_.emplace_back());
    bind.Part("ground", backdrop_);
    moving_.resize(2);
    bind.Part("stage/square/ground", moving_[0]);
    bind.Part("stage/square/world", moving_[1]);
    bind.Part("stage/square/ground/west", west_);
    bind.Part("stage/square/ground/park", park_);
    constexpr const char* houses[] = {"hall", "board", "gate", "podium", "stall", "workshop"};
    for (size_t house = 0; house < dots_.size(); ++house)
        bind.Part(std::string("stage/square/world/houses/") + houses[house] + "/badge", dots_[house]);
    bind.Part("stage/square/world/houses/hall/emblem", onHall_);
    bind.Part("stage/square/world/figures/hero", hero_);
    crowd_.Bind(bind, "stage/square/world");
    bind.Part("stage/square/plate/emblem", emblem_);
    bind.Part("stage/square/plate/nameText", name_);
    bind.Part("stage/square/plate/levelText", level_);
    bind.Part("stage/square/plate/gauge", experience_);
    bind.Part("stage/square/plate/members", members_);
    bind.On("WalkSquare", this, &GuildSquare::Walk);
    bind.On("StopOnSquare", [this](const HandlerValue&) { hero_->object->Get<Avatar>()->SetWalking(false); });
}

void GuildSquare::Enter(eMoveType) {
    leaving_.Stop();
    if (!open_) {
        open_ = true;
        Open();
    }
    covering_ = Cover();
    watching_ = Watch();
}

void GuildSquare::Prepare() {
    leaving_.Stop();
    ShowPicture(west_, "guild/square");
}

void GuildSquare::Open() {
    Prepare();
    ShowPicture(park_, "guild/park");
    hero_->MoveTo(HeroStart, true);
    PlaceHero(HeroStart);
}

void GuildSquare::Draw() {
    const cGuild& joined = *guild.joined;
    emblem_->Show(joined);
    onHall_->Show(joined);
    name_->SetText(joined.name);
    level_->SetText(FormatString::TextLevel(joined.lv));
    members_->SetText(GuildTexts::Members(joined));
    GuildTexts::ShowExperience(*experience_, joined);
    SquareCrowd::Sign(*hero_->object, DataHandler::PlayData->playerName, guild.membership->auth);
    crowd_.Follow();
    DrawDots();
}

void GuildSquare::Leave() {
    covering_.Stop();
    watching_.Stop();
    HideOthers(false);
    if (guild_.IsOpen()) ShowFrame(true);
    hero_->object->Get<Avatar>()->SetWalking(false);
}

void GuildSquare::ShowFrame(bool shown) {
    for (Object* part : frame_) part->SetActive(shown);
}

void GuildSquare::HideOthers(bool hidden) {
    fieldHidden_ = hidden ? BattleSwitches::Hide() : Hold();
    backdrop_->alpha = hidden ? 0.f : 1.f;
}

// Hides everything behind the square while it covers the whole screen. Other screens may open above it; they
// show the battle again.
Routine GuildSquare::Cover() {
    const auto seen = [this] { return guild_.IsPresent(); };
    const auto covered = [this] { return !guild_.IsPresent(); };
    for (;;) {
        co_await Until(seen);
        co_await NextFrame();  // The screen has then shown all its parts.
        ShowFrame(false);
        co_await RealSeconds(OpeningSeconds);
        HideOthers(true);
        co_await Until(covered);
        HideOthers(false);
    }
}

Routine GuildSquare::Watch() {
    for (;;) {
        co_await RealSeconds(1);
        DrawDots();
    }
}

void GuildSquare::ScreenClosed() {
    leaving_ = LetGo();
}

// Frees pictures and figures when the closing animation has ended.
Routine GuildSquare::LetGo() {
    co_await RealSeconds(ClosingSeconds);
    open_ = false;
    ShowFrame(true);
    for (Image* picture : {west_, park_}) picture->SetSprite(SpriteRef());
    crowd_.SendHome();
}

void GuildSquare::DrawDots() {
    for (size_t house = 0; house < dots_.size(); ++house)
        dots_[house]->SetActive(guild_.HasNews(static_cast<GuildScreen::Page>(GuildScreen::Lobby + house)));
}

void GuildSquare::Walk(Vec2 direction) {
    hero_->object->Get<Avatar>()->SetWalking(direction != Vec2{});
    PlaceHero(hero_->object->Anchored() + direction * std::min(HeroStep, HeroSpeed * Time::Unscaled()));
}

void GuildSquare::PlaceHero(Vec2 position) {
    position = BesideFountain(position);
    position.x = std::clamp(position.x, HeroRoom.x, HeroRoom.Right());
    position.y = std::clamp(position.y, HeroRoom.y, HeroRoom.Top());
    hero_->MoveTo(position);
    const float maxScroll = std::max(0.f, Edge - square_->LocalRect().width / 2);
    for (Object* part : moving_)
        part->SetAnchored({std::clamp(-position.x, -maxScroll, maxScroll), part->Anchored().y});
}
