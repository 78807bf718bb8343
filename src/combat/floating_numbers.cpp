#include "combat/floating_numbers.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "core/format_string.h"
#include "engine/scene/ease.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr int PoolSize = 200;
constexpr float ShowSeconds = 0.5f, PopSeconds = 0.14f, FadeSeconds = 0.18f;
constexpr float Rise = 50;  // Points.
// A critical hit shrinks to its normal size, as if it slammed down.
constexpr float CriticalBegin = 2.2f;

// Numbers of the same moment are stacked above each other. If the stack is full, older numbers are hidden.
constexpr float MomentSeconds = 0.1f;
constexpr int MostStacked = 2;
constexpr Vec2 Room{2.3f, 1.05f};  // Width and height of a number, in multiples of its font size.

// Each further hit within a second is shown a little higher, up to a limit.
constexpr float HitLift = 0.12f;                   // Units.
constexpr float HitAside[] = {0, 0, 0.8f, -0.8f};  // Units to the side, used in turn.
constexpr int MostLifts = 12;

// Points from the start of a number to its upper edge at the end.
constexpr float RisingRoom = Rise + 19;
constexpr float MostLowered = 80;  // Points.

// Units to each side of the hero's feet and above them that stay clear.
constexpr Vec2 HeroRoom{2.2f, 3};
constexpr float HeroRoomBelow = -1;  // Units below them.

constexpr float DamageSize = 24, CriticalSize = 32, ExtraSize = 12, ExtraCriticalSize = 16;
constexpr float HealSize = 14, HeroHealSize = 24, MissSize = 24, HeroMissSize = 48;
constexpr Color CriticalColor = Color::Bytes(255, 56, 0), ExtraColor = Color::Bytes(255, 235, 4);
constexpr Color HealColor{0.55f, 1, 1, 1}, HeroHealColor{0.7f, 1, 0.2f, 1}, HeroColor{0.8f, 0.8f, 0.8f, 1};

// Distinguishes damage that the hero takes from damage that he deals.
constexpr Color WoundOutline = Color::Bytes(150, 8, 28);

constexpr float Height(Rank rank) {
    switch (rank) {
        case Rank::Hero:
        case Rank::Opponent: return 3.4f;
        case Rank::Elite: return 3.9f;
        case Rank::Boss:
        case Rank::BigBoss: return 5.9f;
        default: return 2.6f;
    }
}

}  // namespace

void FloatingNumbers::Fill(Object* monsters, Object* hero, Object* extra) {
    const std::pair<Layer*, Object*> layers[] = {{&monsters_, monsters}, {&hero_, hero}, {&extra_, extra}};
    for (auto [layer, object] : layers) {
        layer->object = object;
        for (int i = 0; object && i < PoolSize; ++i) {
            Object* text = ScreenFile::Make("DamageText", object);
            text->SetActive(false);
            layer->texts.push_back({text, text->Get<Label>(), {}});
        }
    }
}

void FloatingNumbers::ShowDamage(Rank rank, Vec2 feet, const BigInt& damage, Manner info) {
    Layer& layer = rank == Rank::Hero ? hero_ : info.extra ? extra_ : monsters_;
    if (!on) return;
    const auto amount = [&] { return FormatString::TextBigNumber(damage); };
    const Vec2 position = feet + Vec2{0, Height(rank)};
    if (rank == Rank::Hero) {
        if (info.absorbed && !info.extra) return ShowHerosMiss(position);
        return Show(layer, {.color = HeroColor, .size = DamageSize, .outline = WoundOutline},
                    (info.absorbed ? "-" : "") + amount(), position);
    }
    const float xOffset = HitAside[size_t(info.hits) % std::size(HitAside)];
    const Vec2 above =
        BesideTheHero(position + Vec2{xOffset, HitLift * float(std::min(info.hits, MostLifts))});
    if (info.extra)
        Show(layer, {ExtraColor, info.critical ? ExtraCriticalSize : ExtraSize}, amount(),
             above + Vec2{0, 1});
    else if (info.absorbed)
        Show(layer, {Color::White(), MissSize}, "MISS", above);
    else if (info.critical)
        Show(layer, {CriticalColor, CriticalSize, CriticalBegin}, amount(), above);
    else
        Show(layer, {Color::White(), DamageSize}, amount(), above);
}

// Shows one at a time, since the word is large and a shield in a crowd absorbs many hits.
void FloatingNumbers::ShowHerosMiss(Vec2 position) {
    if (herosMiss_.Running()) return;
    herosMiss_.Start(ShowSeconds);
    Show(hero_, {Color::White(), HeroMissSize}, "MISS", position);
}

void FloatingNumbers::ShowHeal(Rank rank, Vec2 feet, const BigInt& points) {
    if (!on) return;
    const bool hero = rank == Rank::Hero;
    Show(hero ? hero_ : monsters_, hero ? Look{HeroHealColor, HeroHealSize} : Look{HealColor, HealSize},
         FormatString::TextBigNumber(points), feet + Vec2{0, Height(rank)});
}

void FloatingNumbers::Show(Layer& layer, const Look& look, std::string text, Vec2 position) {
    if (!layer.object) return;
    const Vec2 start = MakeRoom(layer, Canvas::FromWorld(Vec3(position), layer.object), Room * look.size);
    if (layer.shown == layer.texts.size()) return;
    Text& next = layer.texts[layer.shown++];
    next.label->style.size = look.size;
    next.label->style.outlineColor = look.outline;
    next.label->color = look.color;
    next.label->SetText(std::move(text));
    next.start = next.place = start;
    next.begin = look.begin;
    next.age = 0;
    next.object->SetActive(true);
    next.object->SetPosition(start);
}

Vec2 FloatingNumbers::MakeRoom(Layer& layer, Vec2 position, Vec2 size) {
    const auto overlaps = [&](const Text& text) {
        return std::abs(text.place.x - position.x) < size.x && std::abs(text.place.y - position.y) < size.y;
    };
    const float maxY = std::max(ceiling_, position.y - MostLowered);
    const auto shown = std::span(layer.texts).first(layer.shown);
    for (int step = 0; step < MostStacked; ++step)
        if (std::ranges::any_of(shown,
                                [&](const Text& text) { return text.age < MomentSeconds && overlaps(text); }))
            position.y += size.y + 1;
    position.y = std::min(position.y, maxY);
    for (size_t i = layer.shown; i-- > 0;)
        if (overlaps(layer.texts[i])) Retire(layer, i);
    return position;
}

void FloatingNumbers::KeepBelow(float height) {
    if (monsters_.object) ceiling_ = Canvas::FromScreen({0, height}, monsters_.object).y - RisingRoom;
}

void FloatingNumbers::Retire(Layer& layer, size_t text) {
    layer.texts[text].object->SetActive(false);
    std::swap(layer.texts[text], layer.texts[--layer.shown]);
}

// Moves a number to the side if it would cover the hero.
Vec2 FloatingNumbers::BesideTheHero(Vec2 position) const {
    const Vec2 fromHero = position - heroFeet;
    if (std::abs(fromHero.x) >= HeroRoom.x || fromHero.y < HeroRoomBelow || fromHero.y > HeroRoom.y)
        return position;
    return {heroFeet.x + std::copysign(HeroRoom.x, fromHero.x), position.y};
}

void FloatingNumbers::Step(float dt) {
    herosMiss_.Step(dt);
    for (Layer* layer : {&monsters_, &hero_, &extra_})
        for (size_t i = 0; i < layer->shown;) {
            Text& text = layer->texts[i];
            text.age += dt;
            if (text.age >= ShowSeconds) {
                Retire(*layer, i);
                continue;
            }
            const float pop = std::min(text.age / PopSeconds, 1.f);
            text.object->SetScale(Lerp(text.begin, 1.f, Eased(Ease::OutBack, pop)));
            text.place = text.start + Vec2{0, Rise * Eased(Ease::OutCubic, text.age / ShowSeconds)};
            text.object->SetPosition(text.place);
            text.label->color.a = std::min((ShowSeconds - text.age) / FadeSeconds, 1.f);
            ++i;
        }
}
