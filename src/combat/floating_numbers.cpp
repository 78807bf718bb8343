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
constexpr float RiseHeight = 50;  // Points.
// A critical hit shrinks to its normal size, as if it slammed down.
constexpr float CriticalStartScale = 2.2f;

// Numbers of the same moment are stacked above each other. If the stack is full, older numbers are hidden.
constexpr float StackSeconds = 0.1f;
constexpr int MaxStacked = 2;
constexpr Vec2 RoomPerSize{2.3f, 1.05f};  // Width and height of a number, in multiples of its font size.

// Each further hit within a second is shown a little higher, up to a limit.
constexpr float LiftPerHit = 0.12f;                  // Units.
constexpr float HitOffsets[] = {0, 0, 0.8f, -0.8f};  // Units to the side, used in turn.
constexpr int MaxLifts = 12;

// Points from the position where a number starts to its upper edge when it has risen.
constexpr float TopAboveStart = RiseHeight + 19;
// Points by which a number may start lower to stay in the view.
constexpr float MaxLowered = 80;

// Units to each side of the hero's feet and above them that stay clear.
constexpr Vec2 HeroClearance{2.2f, 3};
constexpr float HeroClearanceBelow = 1;  // Units below the feet.

constexpr float DamageSize = 24, CriticalSize = 32, ExtraSize = 12, ExtraCriticalSize = 16;
constexpr float HealSize = 14, HeroHealSize = 24, MissSize = 24, HeroMissSize = 48;
constexpr Color CriticalColor = Color::Bytes(255, 56, 0), ExtraColor = Color::Bytes(255, 235, 4);
constexpr Color HealColor{0.55f, 1, 1, 1}, HeroHealColor{0.7f, 1, 0.2f, 1}, HeroColor{0.8f, 0.8f, 0.8f, 1};

// Distinguishes damage that the hero takes from damage that he deals.
constexpr Color HeroDamageOutline = Color::Bytes(150, 8, 28);

// Returns the units above a fighter's feet at which his numbers start.
constexpr float StartHeightOf(Rank rank) {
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

void FloatingNumbers::CreateTexts(Object* monsters, Object* hero, Object* extra) {
    const std::pair<Layer*, Object*> layers[] = {{&monsters_, monsters}, {&hero_, hero}, {&extra_, extra}};
    for (auto [layer, object] : layers) {
        layer->object = object;
        for (int i = 0; object && i < PoolSize; ++i) {
            Object* text = ScreenFile::MakeFromTemplate("DamageText", object);
            text->SetActive(false);
            layer->texts.push_back({text, text->Get<Label>(), {}});
        }
    }
}

void FloatingNumbers::ShowDamage(Rank rank, Vec2 feet, const BigInt& damage, HitInfo info) {
    Layer& layer = rank == Rank::Hero ? hero_ : info.extra ? extra_ : monsters_;
    if (!enabled) return;
    const auto amount = [&] { return FormatString::TextBigNumber(damage); };
    const Vec2 position = feet + Vec2{0, StartHeightOf(rank)};
    if (rank == Rank::Hero) {
        if (info.absorbed && !info.extra) return ShowHeroMiss(position);
        // A minus marks extra damage that a shield has absorbed, at least in part.
        return Show(layer, {.color = HeroColor, .size = DamageSize, .outline = HeroDamageOutline},
                    (info.absorbed ? "-" : "") + amount(), position);
    }
    const float xOffset = HitOffsets[size_t(info.recentHits) % std::size(HitOffsets)];
    const Vec2 above =
        MoveBesideHero(position + Vec2{xOffset, LiftPerHit * float(std::min(info.recentHits, MaxLifts))});
    if (info.extra)
        Show(layer, {ExtraColor, info.critical ? ExtraCriticalSize : ExtraSize}, amount(),
             above + Vec2{0, 1});
    else if (info.absorbed)
        Show(layer, {Color::White(), MissSize}, "MISS", above);
    else if (info.critical)
        Show(layer, {CriticalColor, CriticalSize, CriticalStartScale}, amount(), above);
    else
        Show(layer, {Color::White(), DamageSize}, amount(), above);
}

// Shows one "MISS" at a time, since the word is large and a shield in a crowd absorbs many hits.
void FloatingNumbers::ShowHeroMiss(Vec2 position) {
    if (heroMissTimer_.IsRunning()) return;
    heroMissTimer_.Start(ShowSeconds);
    Show(hero_, {Color::White(), HeroMissSize}, "MISS", position);
}

void FloatingNumbers::ShowHeal(Rank rank, Vec2 feet, const BigInt& points) {
    if (!enabled) return;
    const bool hero = rank == Rank::Hero;
    Show(hero ? hero_ : monsters_,
         hero ? NumberStyle{HeroHealColor, HeroHealSize} : NumberStyle{HealColor, HealSize},
         FormatString::TextBigNumber(points), feet + Vec2{0, StartHeightOf(rank)});
}

void FloatingNumbers::Show(Layer& layer, const NumberStyle& style, std::string text, Vec2 position) {
    if (!layer.object) return;
    const Vec2 start =
        MakeRoom(layer, Canvas::FromWorld(Vec3(position), layer.object), RoomPerSize * style.size);
    if (layer.shownCount == layer.texts.size()) return;
    Text& next = layer.texts[layer.shownCount++];
    next.label->style.size = style.size;
    next.label->style.outlineColor = style.outline;
    next.label->color = style.color;
    next.label->SetText(std::move(text));
    next.start = next.position = start;
    next.startScale = style.startScale;
    next.age = 0;
    next.object->SetActive(true);
    next.object->SetPosition(start);
}

Vec2 FloatingNumbers::MakeRoom(Layer& layer, Vec2 position, Vec2 size) {
    const auto overlaps = [&](const Text& text) {
        return std::abs(text.position.x - position.x) < size.x &&
               std::abs(text.position.y - position.y) < size.y;
    };
    const float maxY = std::max(maxHeight_, position.y - MaxLowered);
    const auto shown = std::span(layer.texts).first(layer.shownCount);
    for (int step = 0; step < MaxStacked; ++step)
        if (std::ranges::any_of(shown,
                                [&](const Text& text) { return text.age < StackSeconds && overlaps(text); }))
            position.y += size.y + 1;
    position.y = std::min(position.y, maxY);
    for (size_t i = layer.shownCount; i-- > 0;)
        if (overlaps(layer.texts[i])) HideText(layer, i);
    return position;
}

void FloatingNumbers::SetMaxHeight(float height) {
    if (monsters_.object) maxHeight_ = Canvas::FromScreen({0, height}, monsters_.object).y - TopAboveStart;
}

void FloatingNumbers::HideText(Layer& layer, size_t index) {
    layer.texts[index].object->SetActive(false);
    std::swap(layer.texts[index], layer.texts[--layer.shownCount]);
}

// Moves a number to the side if it would cover the hero.
Vec2 FloatingNumbers::MoveBesideHero(Vec2 position) const {
    const Vec2 fromHero = position - heroFeet;
    if (std::abs(fromHero.x) >= HeroClearance.x || fromHero.y < -HeroClearanceBelow ||
        fromHero.y > HeroClearance.y)
        return position;
    return {heroFeet.x + std::copysign(HeroClearance.x, fromHero.x), position.y};
}

void FloatingNumbers::Step(float dt) {
    heroMissTimer_.Step(dt);
    for (Layer* layer : {&monsters_, &hero_, &extra_})
        for (size_t i = 0; i < layer->shownCount;) {
            Text& text = layer->texts[i];
            text.age += dt;
            if (text.age >= ShowSeconds) {
                HideText(*layer, i);
                continue;
            }
            const float pop = std::min(text.age / PopSeconds, 1.f);
            text.object->SetScale(Lerp(text.startScale, 1.f, ApplyEase(Ease::OutBack, pop)));
            text.position =
                text.start + Vec2{0, RiseHeight * ApplyEase(Ease::OutCubic, text.age / ShowSeconds)};
            text.object->SetPosition(text.position);
            text.label->color.a = std::min((ShowSeconds - text.age) / FadeSeconds, 1.f);
            ++i;
        }
}
