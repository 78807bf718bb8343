#include "growth/summon/result_panel.h"

#include <algorithm>
#include <cmath>

#include "assets/sounds.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/summon/spotlight.h"
#include "growth/summon/summon_card.h"
#include "ui/goods/goods_look.h"

REGISTER_COMPONENT(ResultPanel)

namespace {

// The cards are as large as their number allows.
struct Spread {
    size_t most;
    int columns;
    float size;
    Vec2 step;
};
constexpr Spread Spreads[] = {{1, 1, 200, {}},
                              {10, 5, 148, {188, 196}},
                              {30, 10, 112, {130, 148}},
                              {48, 12, 100, {116, 122}},
                              {Find::Most, 16, 84, {90, 96}}};

// Seconds.
constexpr float Shaking = 0.45f, EachColor = 0.16f;
constexpr float FaceDown = 0.25f, AllCards = 1.3f, SlowestCard = 0.11f;
constexpr float BetweenChimes = 0.1f;  // of common cards, so that each is heard
constexpr float BeforeRare = 0.25f, AfterRare = 0.3f, Flashing = 0.3f;

int BestRarity(const std::vector<Find>& finds) {
    return finds.empty() ? 0 : std::ranges::max(finds, {}, &Find::rarity).rarity;
}

}  // namespace

void ResultPanel::Bind(Binder& bind) {
    bind.Part("table/cards", table_);
    bind.Part("table/glows", glows_);
    bind.Part("table/rays", rays_);
    bind.Part("table/glow", glow_);
    bind.Part("table/chest", chest_);
    bind.Part("spotlight", spotlight_);
    bind.Part("flash", flash_);
    bind.Part("skipButton", skip_);
    bind.On("Skip", this, &ResultPanel::Skip);
}

void ResultPanel::Begin(Show show) {
    revealing_.Stop();
    show_ = std::move(show);
    dealt_ = false;
    object->SetActive(true);
    for (Object* part : {table_, glows_}) part->SetActive(false);
    spotlight_->Hide();
    skip_->SetActive(true);
    revealing_ = Reveal();
}

bool ResultPanel::Revealing() const {
    return skip_->Active();
}

void ResultPanel::Skip() {
    if (!Revealing()) return;
    revealing_.Stop();
    if (!dealt_) Deal();
    Sounds::PlayInterface(SoundName::CardOpen);
    Conclude();
}

Routine ResultPanel::Reveal() {
    Sounds::PlayInterface(SoundName::None, SoundName::None,
                          show_.drawn == 1 ? SoundName::OneSummon : SoundName::MultiSummon);
    if (!show_.brisk) co_await ShakeChest();
    Deal();
    if (!show_.brisk) co_await RealSeconds(FaceDown);
    for (size_t n = 0; n < show_.finds.size(); n++) {
        const Find& find = show_.finds[n];
        if (!show_.brisk || (find.isNew && find.rarity >= Find::Rare)) {
            co_await TurnCard(cards_[n]);
        } else {
            cards_[n]->Turn(true);
            if ((n + 1) % size_t(columns_) == 0) co_await NextFrame();
        }
    }
    Conclude();
}

// The light climbs through the rarities and stops at the best that is inside.
Routine ResultPanel::ShakeChest() {
    chest_->SetSprite(show_.chest);
    chest_->object->SetActive(true);
    glow_->object->SetActive(true);
    const int best = BestRarity(show_.finds);
    const float seconds = Shaking + EachColor * float(best);
    int shown = -1;
    for (float time = 0; time < seconds; time += Time::Unscaled()) {
        const float strain = time / seconds;
        chest_->object->SetRotation(std::sin(time * 42) * 11 * strain);
        chest_->object->SetScale(1 + 0.3f * strain);
        glow_->object->SetScale(0.6f + strain);
        const int rarity = std::min(best, int(time / EachColor));
        if (std::exchange(shown, rarity) != rarity) {
            glow_->color = GoodsLook::InkOf(rarity);
            rays_->color = glow_->color.WithAlpha(0.4f);
            Sounds::PlayForRarity(SoundName::LevelStep, rarity);
        }
        co_await NextFrame();
    }
    Flash(best);
}

Routine ResultPanel::TurnCard(SummonCard* card) {
    const Find find = card->Holds();
    const bool rare = find.rarity >= Find::Rare;
    if (rare || find.star) co_await RealSeconds(BeforeRare);
    card->Turn(true);
    if (rare || Time::Real() >= nextChime_) {
        Sounds::PlayForRarity(SoundName::CardOpen, find.rarity);
        nextChime_ = Time::Real() + BetweenChimes;
    }
    if (rare) Flash(find.rarity);
    if (find.star) {
        co_await RealSeconds(spotlight_->Present(find));
        spotlight_->Hide();
    }
    const float pace = std::min(SlowestCard, AllCards / float(show_.finds.size()));
    co_await RealSeconds(rare && !find.star ? AfterRare : pace);
}

void ResultPanel::Deal() {
    const size_t count = show_.finds.size();
    const Spread& spread =
        *std::ranges::find_if(Spreads, [count](const Spread& one) { return count <= one.most; });
    columns_ = std::clamp(int(count), 1, spread.columns);
    const int rows = (int(count) + columns_ - 1) / columns_;
    while (cards_.size() < count) {
        Object* card = ScreenFile::Make("SummonCard", table_);
        card->Rename("card" + std::to_string(cards_.size()));
        cards_.push_back(card->Get<SummonCard>());
        ScreenFile::Make("CardGlow", glows_);
    }
    for (size_t n = 0; n < cards_.size(); n++) {
        cards_[n]->object->SetActive(n < count);
        glows_->Child(int(n))->SetActive(n < count && show_.finds[n].rarity >= Find::Rare);
        if (n >= count) continue;
        const int column = int(n) % columns_, row = int(n) / columns_;
        const int inRow = std::min(columns_, int(count) - row * columns_);
        cards_[n]->Deal(show_.finds[n], spread.size, show_.drawn);
        cards_[n]->object->SetAnchored({float(2 * column + 1 - inRow) * spread.step.x / 2,
                                        float(rows - 1 - 2 * row) * spread.step.y / 2});
        LightFromBelow(n, spread.size);
    }
    dealt_ = true;
    for (Object* part : {table_, glows_}) part->SetActive(true);
    chest_->object->SetActive(false);
    glow_->object->SetActive(false);
    rays_->color = GoodsLook::InkOf(BestRarity(show_.finds)).WithAlpha(0.14f);
}

// The glows lie below all cards, so that none tints its neighbours.
void ResultPanel::LightFromBelow(size_t n, float size) {
    Object& glow = *glows_->Child(int(n));
    glow.SetAnchored(cards_[n]->object->Anchored());
    glow.SetSize({2 * size, 2 * size});
    glow.Get<Image>()->color = GoodsLook::InkOf(show_.finds[n].rarity).WithAlpha(0.8f);
}

void ResultPanel::Flash(int rarity) {
    const auto fade = [this, ink = Lerp(GoodsLook::InkOf(rarity), Color::White(), 0.4f)](float progress) {
        flash_->color = ink.WithAlpha(0.6f * (1 - progress));
        flash_->SetEnabled(progress < 1);
    };
    Tween::KillAll(flash_->object);
    Tween::Run(flash_->object, Flashing, fade).OnRealTime();
}

void ResultPanel::Conclude() {
    for (size_t n = 0; n < show_.finds.size(); n++) cards_[n]->Turn(false);
    spotlight_->Hide();
    skip_->SetActive(false);
    onRevealed();
}
