/*
 * Shows damage and healing as short-lived texts taken from fixed pools, one pool for each layer.
 * ShowDamage and ShowHeal choose layer, style, wording and height, and Show sets up the next
 * hidden text with them. Step then ages, moves and fades the visible texts and hides those whose
 * time is up. In each pool the visible texts come first, and shownCount marks where the hidden
 * ones begin.
 */
#include "combat/floating_numbers.h"

#include <algorithm>

#include "core/format_string.h"
#include "engine/scene/ease.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

namespace {

// This is the size of each layer's pool, so three layers hold 600 texts.
constexpr int PoolSize = 200;
// The pop ends at 0.14 seconds, and the fade starts at 0.5 - 0.18 = 0.32 seconds.
constexpr float ShowSeconds = 0.5f, PopSeconds = 0.14f, FadeSeconds = 0.18f;
constexpr float RiseHeight = 50;  // Points.
// A critical hit shrinks to its normal size, as if it slammed down.
constexpr float CriticalStartScale = 2.2f;

constexpr float LiftPerHit = 0.5f;  // Units by which each further hit within a second is shown higher.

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
    // The hero's extra damage stays on his own layer; only that of other fighters goes to the
    // extra one.
    Layer& layer = rank == Rank::Hero ? hero_ : info.extra ? extra_ : monsters_;
    if (!enabled) return;
    // A lambda, so that a "MISS" doesn't format a number it won't show.
    const auto amount = [&] { return FormatString::TextBigNumber(damage); };
    const Vec2 position = feet + Vec2{0, StartHeightOf(rank)};
    if (rank == Rank::Hero) {
        if (info.absorbed && !info.extra)
            return Show(layer, {.color = Color::White(), .size = HeroMissSize}, "MISS", position);
        // A minus marks extra damage that a shield has absorbed, at least in part.
        return Show(layer, {.color = HeroColor, .size = DamageSize, .outline = HeroDamageOutline},
                    (info.absorbed ? "-" : "") + amount(), position);
    }
    // With 3 recent hits the number starts 1.5 units higher, which keeps quick hits from covering
    // each other.
    const Vec2 above = position + Vec2{0, LiftPerHit * float(info.recentHits)};
    // Extra damage is tested first, so it shows its number even if absorbed, one unit above the
    // main one.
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

void FloatingNumbers::ShowHeal(Rank rank, Vec2 feet, const BigInt& points) {
    if (!enabled) return;
    const bool hero = rank == Rank::Hero;
    Show(hero ? hero_ : monsters_,
         hero ? NumberStyle{HeroHealColor, HeroHealSize} : NumberStyle{HealColor, HealSize},
         FormatString::TextBigNumber(points), feet + Vec2{0, StartHeightOf(rank)});
}

void FloatingNumbers::Show(Layer& layer, const NumberStyle& style, std::string text, Vec2 position) {
    // When all texts of a layer are in use, the new number is dropped and the older ones run on.
    if (!layer.object || layer.shownCount == layer.texts.size()) return;
    Text& next = layer.texts[layer.shownCount++];
    next.label->style.size = style.size;
    next.label->style.outlineColor = style.outline;
    // This also restores the alpha that Step faded during the text's previous use.
    next.label->color = style.color;
    next.label->SetText(std::move(text));
    next.startScale = style.startScale;
    next.age = 0;
    next.object->SetActive(true);
    next.object->SetPosition(Canvas::FromWorld(Vec3(position), layer.object));
    // Read after SetPosition, as Step adds the rise to this anchored position. The world position
    // is converted just once, so a number doesn't follow its fighter.
    next.start = next.object->AnchoredPosition();
}

void FloatingNumbers::HideText(Layer& layer, size_t index) {
    layer.texts[index].object->SetActive(false);
    // The last visible text takes the freed place, which keeps the visible ones together without
    // moving the rest.
    std::swap(layer.texts[index], layer.texts[--layer.shownCount]);
}

void FloatingNumbers::Step(float dt) {
    for (Layer* layer : {&monsters_, &hero_, &extra_})
        for (size_t i = 0; i < layer->shownCount;) {
            Text& text = layer->texts[i];
            text.age += dt;
            if (text.age >= ShowSeconds) {
                // The index stays as it is, because the text swapped into this place has not been
                // stepped yet.
                HideText(*layer, i);
                continue;
            }
            const float pop = std::min(text.age / PopSeconds, 1.f);
            text.object->SetScale(Lerp(text.startScale, 1.f, ApplyEase(Ease::OutBack, pop)));
            // The rise is fast at first: at half the time the ease gives 0.875, so 43.75 of the 50
            // points are done.
            const float rise = RiseHeight * ApplyEase(Ease::OutCubic, text.age / ShowSeconds);
            text.object->SetAnchoredPosition(text.start + Vec2{0, rise});
            // At an age of 0.41 seconds, 0.09 / 0.18 gives half alpha; before 0.32 the quotient is
            // above 1 and is capped.
            text.label->color.a = std::min((ShowSeconds - text.age) / FadeSeconds, 1.f);
            ++i;
        }
}
