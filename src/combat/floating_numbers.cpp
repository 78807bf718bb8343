#include "combat/floating_numbers.h"

#include <algorithm>
#include <cmath>

#include "core/format_string.h"
#include "engine/scene/ease.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr int PoolSize = 200;
constexpr float ShowSeconds = 0.75f, PopSeconds = 0.16f, FadeSeconds = 0.3f;
constexpr float Rise = 70;             // points
constexpr float CriticalBegin = 2.2f;  // times its size: it slams down

// Numbers of one moment stand above each other.
constexpr float MomentSeconds = 0.1f;
constexpr Vec2 Room{2.3f, 1.05f};  // times their size

constexpr float F_DamHeal = 14, F_DamHealChar = 24, F_DamNormal = 24, F_DamCritical = 32;
constexpr float F_Miss = 24, F_MissChar = 48, F_AddNormal = 12, F_AddCritical = 16;

constexpr Color CLR_DamHeal{0.55f, 1, 1, 1}, CLR_DamNormal, CLR_DamCritical = Color::Bytes(255, 56, 0);
constexpr Color CLR_CharHeal{0.7f, 1, 0.2f, 1}, CLR_CharDam{0.8f, 0.8f, 0.8f, 1};
constexpr Color CLR_Add = Color::Bytes(255, 235, 4);

constexpr float Height(eCreatureClass cls) {
    switch (cls) {
        case eCreatureClass::character:
        case eCreatureClass::charEnemy: return 3.4f;
        case eCreatureClass::elite: return 3.9f;
        case eCreatureClass::boss:
        case eCreatureClass::bigboss: return 5.9f;
        default: return 2.6f;
    }
}

}  // namespace

void FloatingNumbers::Fill(Object* monsters, Object* hero, Object* additional) {
    const std::pair<Layer*, Object*> layers[] = {
        {&monsters_, monsters}, {&hero_, hero}, {&additional_, additional}};
    for (auto [layer, object] : layers) {
        layer->object = object;
        for (int i = 0; object && i < PoolSize; ++i) {
            Object* text = ScreenFile::Make("DamageText", object);
            text->SetActive(false);
            layer->texts.push_back({text, text->Get<Label>(), {}});
        }
    }
}

void FloatingNumbers::ShowDamage(eCreatureClass cls, Vec2 v2pos, const BigInt& biatkdam, bool bcrt,
                                 bool addDam, bool babsor, int hitCount) {
    if (!bOnDamageText) return;
    const auto amount = [&] { return FormatString::TextBigNumber(biatkdam); };
    const Vec2 at = v2pos + Vec2{0, Height(cls)};
    if (cls == eCreatureClass::character) {
        if (babsor && !addDam) return Show(hero_, {Color::White(), F_MissChar}, FormatString::Miss, at);
        return Show(hero_, {CLR_CharDam, F_DamNormal}, (babsor ? "-" : "") + amount(), at);
    }
    const Vec2 above = at + Vec2{0, damageOffset * float(hitCount)};
    if (addDam)
        Show(additional_, {CLR_Add, bcrt ? F_AddCritical : F_AddNormal}, amount(), above + Vec2{0, 1});
    else if (babsor)
        Show(monsters_, {Color::White(), F_Miss}, FormatString::Miss, above);
    else
        Show(monsters_,
             bcrt ? Look{CLR_DamCritical, F_DamCritical, CriticalBegin} : Look{CLR_DamNormal, F_DamNormal},
             amount(), above);
}

void FloatingNumbers::ShowHeal(eCreatureClass cls, Vec2 v2pos, const BigInt& biheal) {
    if (!bOnDamageText) return;
    const bool hero = cls == eCreatureClass::character;
    Show(hero ? hero_ : monsters_, hero ? Look{CLR_CharHeal, F_DamHealChar} : Look{CLR_DamHeal, F_DamHeal},
         FormatString::TextBigNumber(biheal), v2pos + Vec2{0, Height(cls)});
}

void FloatingNumbers::Show(Layer& layer, const Look& look, std::string text, Vec2 at) {
    if (layer.shown == layer.texts.size()) return;
    Text& next = layer.texts[layer.shown++];
    next.label->style.size = look.size;
    next.label->color = look.color;
    next.label->SetText(std::move(text));
    next.start = FreePlace(layer, Canvas::FromWorld(Vec3(at), layer.object), Room * look.size);
    next.begin = look.begin;
    next.age = 0;
    next.object->SetActive(true);
    next.object->SetPosition(next.start);
}

// The last text is the one that looks for its place.
Vec2 FloatingNumbers::FreePlace(const Layer& layer, Vec2 place, Vec2 room) {
    for (size_t i = 0; i + 1 < layer.shown; ++i) {
        const Text& other = layer.texts[i];
        if (other.age < MomentSeconds && std::abs(other.start.x - place.x) < room.x &&
            std::abs(other.start.y - place.y) < room.y)
            place.y = other.start.y + room.y;
    }
    return place;
}

void FloatingNumbers::Step(float dt) {
    for (Layer* layer : {&monsters_, &hero_, &additional_})
        for (size_t i = 0; i < layer->shown;) {
            Text& text = layer->texts[i];
            if ((text.age += dt) >= ShowSeconds) {
                text.object->SetActive(false);
                std::swap(text, layer->texts[--layer->shown]);
                continue;
            }
            const float pop = std::min(text.age / PopSeconds, 1.f);
            text.object->SetScale(Lerp(text.begin, 1.f, Eased(Ease::OutBack, pop)));
            text.object->SetPosition(text.start +
                                     Vec2{0, Rise * Eased(Ease::OutCubic, text.age / ShowSeconds)});
            text.label->color.a = std::min((ShowSeconds - text.age) / FadeSeconds, 1.f);
            ++i;
        }
}
