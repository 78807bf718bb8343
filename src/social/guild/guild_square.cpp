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

constexpr float Edge = 1476;  // the square's end, to either side
constexpr Rect HeroRoom{-1390, -230, 2710, 230};
constexpr Vec2 HeroStart{-630, -100};
constexpr float HeroSpeed = 700, HeroStep = 100;  // points a second, and in a frame at most

// The basin of the fountain.
constexpr Vec2 Fountain{-34, -165}, Basin{140, 44};

// The seconds until the screen covers everything, or nothing.
constexpr double OpeningSeconds = 0.3, ClosingSeconds = 0.2;

// Moves a place out of the fountain, so that people walk around it.
Vec2 BesideFountain(Vec2 place) {
    const Vec2 way = place - Fountain;
    const float across = way.x / Basin.x;
    if (std::abs(across) >= 1) return place;
    const float edge = Basin.y * std::sqrt(1 - across * across);
    return std::abs(way.y) >= edge ? place : Vec2{place.x, Fountain.y + (way.y < 0 ? -edge : edge)};
}

// Plain ground, until its picture is there.
void ShowPicture(Image* image, const char* key) {
    if (image->GetSprite()) return;
    image->color = {0.6f, 0.83f, 0.4f, 1};
    Pictures::AskPicture(key, [shown = Ref<Image>(image)](const SpriteRef& picture) {
        if (!shown || !picture) return;
        shown->SetSprite(picture);
        shown->color = Color::White();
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
    const cGuild& own = *guild.joined;
    emblem_->Show(own);
    onHall_->Show(own);
    name_->SetText(own.name);
    level_->SetText(FormatString::TextLevel(own.lv));
    members_->SetText(GuildTexts::Members(own));
    GuildTexts::ShowExperience(*experience_, own);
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

// The square has no frame, and once it covers everything, nothing else is drawn. Other screens may lie over
// it for a while; they show the field.
Routine GuildSquare::Cover() {
    const auto seen = [this] { return guild_.IsPresent(); };
    const auto covered = [this] { return !guild_.IsPresent(); };
    for (;;) {
        co_await Until(seen);
        co_await NextFrame();  // the screen has shown all its parts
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

// Pictures and figures go once nobody sees them any more.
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

void GuildSquare::Walk(Vec2 way) {
    hero_->object->Get<Avatar>()->SetWalking(way != Vec2{});
    PlaceHero(hero_->object->Anchored() + way * std::min(HeroStep, HeroSpeed * Time::Unscaled()));
}

void GuildSquare::PlaceHero(Vec2 place) {
    place = BesideFountain(place);
    place.x = std::clamp(place.x, HeroRoom.x, HeroRoom.Right());
    place.y = std::clamp(place.y, HeroRoom.y, HeroRoom.Top());
    hero_->MoveTo(place);
    const float room = std::max(0.f, Edge - square_->LocalRect().width / 2);
    for (Object* part : moving_) part->SetAnchored({std::clamp(-place.x, -room, room), part->Anchored().y});
}
