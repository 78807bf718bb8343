/*
 * Plays the reveal of a summon's result as a routine. Begin stores the result and starts Reveal,
 * which shakes the chest, deals the cards and turns them over in order, with a pause or spotlight
 * where a card deserves it. Skip can stop the routine at any point and deals the cards if that
 * hasn't happened yet. Both ways end in Conclude, which brings everything to its final state and
 * calls onRevealed.
 */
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

// How cards are arranged: the fewer there are, the larger they are.
struct Spread {
    size_t most;
    int columns;
    float size;
    // The distance between the centers of neighboring cards.
    Vec2 step;
};
// Must be sorted by the number of cards, since Deal takes the first entry that is large enough: 12
// cards use the one for 30. The last entry has to cover Find::Most, or a full result would find no
// layout.
constexpr Spread Spreads[] = {{1, 1, 200, {}},
                              {10, 5, 148, {188, 196}},
                              {30, 10, 112, {130, 148}},
                              {48, 12, 100, {116, 122}},
                              {Find::Most, 16, 84, {90, 96}}};

// Seconds.
constexpr float Shaking = 0.45f, EachColor = 0.16f;
constexpr float FaceDown = 0.25f, AllCards = 1.3f, SlowestCard = 0.11f;
constexpr float BetweenChimes = 0.1f;  // Keeps the sounds of common cards apart.
constexpr float BeforeRare = 0.25f, AfterRare = 0.3f, Flashing = 0.3f;

int BestRarity(const std::vector<Find>& items) {
    // The maximum of an empty range is undefined, hence the check.
    return items.empty() ? 0 : std::ranges::max(items, {}, &Find::rarity).rarity;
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
    // An earlier reveal must not go on working with the new result.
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
    // The skip button's visibility is the only record of whether a reveal is running. Begin shows
    // it and Conclude hides it.
    return skip_->Active();
}

void ResultPanel::Skip() {
    if (!Revealing()) return;
    revealing_.Stop();
    // During the shaking, the cards of this result aren't laid out yet, but Conclude needs them.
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
    for (size_t index = 0; index < show_.finds.size(); index++) {
        const Find& item = show_.finds[index];
        // A brisk show still takes its time for cards that are both new and rare.
        if (!show_.brisk || (item.isNew && item.rarity >= Find::Rare)) {
            co_await TurnCard(cards_[index]);
        } else {
            cards_[index]->Turn(true);
            // Waits one frame after each full row: with 10 columns, after the cards at index 9, 19
            // and so on.
            if ((index + 1) % size_t(columns_) == 0) co_await NextFrame();
        }
    }
    Conclude();
}

// The light changes from the lowest rarity to the best one in the result.
Routine ResultPanel::ShakeChest() {
    chest_->SetSprite(show_.chest);
    chest_->object->SetActive(true);
    glow_->object->SetActive(true);
    const int bestRarity = BestRarity(show_.finds);
    const float seconds = Shaking + EachColor * float(bestRarity);
    // Differs from every rarity, so that the first pass sets the color even for rarity 0.
    int shownRarity = -1;
    for (float time = 0; time < seconds; time += Time::Unscaled()) {
        const float progress = time / seconds;
        chest_->object->SetRotation(std::sin(time * 42) * 11 * progress);
        chest_->object->SetScale(1 + 0.3f * progress);
        glow_->object->SetScale(0.6f + progress);
        // The color rises by one rarity every 0.16 seconds. With a best rarity of 5, it gets there
        // after 0.8 seconds and stays for the remaining 0.45 of 1.25 seconds.
        const int rarity = std::min(bestRarity, int(time / EachColor));
        if (shownRarity != rarity) {
            shownRarity = rarity;
            glow_->color = GoodsLook::InkOf(rarity);
            rays_->color = glow_->color.WithAlpha(0.4f);
            Sounds::PlayForRarity(SoundName::LevelStep, rarity);
        }
        co_await NextFrame();
    }
    Flash(bestRarity);
}

Routine ResultPanel::TurnCard(SummonCard* card) {
    const Find item = card->Holds();
    const bool rare = item.rarity >= Find::Rare;
    if (rare || item.star) co_await RealSeconds(BeforeRare);
    card->Turn(true);
    // Rare cards are always heard. Others stay silent if they follow the last sound too closely.
    if (rare || Time::Real() >= nextChime_) {
        Sounds::PlayForRarity(SoundName::CardOpen, item.rarity);
        nextChime_ = Time::Real() + BetweenChimes;
    }
    if (rare) Flash(item.rarity);
    if (item.star) {
        co_await RealSeconds(spotlight_->Present(item));
        spotlight_->Hide();
    }
    // Large results go faster: 10 cards take 0.11 seconds each, while 65 cards take 0.02, which
    // keeps the total near AllCards.
    const float delay = std::min(SlowestCard, AllCards / float(show_.finds.size()));
    // A rare card that had the spotlight has been seen long enough and gets only the ordinary
    // delay.
    co_await RealSeconds(rare && !item.star ? AfterRare : delay);
}

void ResultPanel::Deal() {
    const size_t count = show_.finds.size();
    const Spread& layout =
        *std::ranges::find_if(Spreads, [count](const Spread& candidate) { return count <= candidate.most; });
    // Fewer cards than columns narrow the grid to their number. The lower bound of 1 prevents a
    // division by zero for an empty result.
    columns_ = std::clamp(int(count), 1, layout.columns);
    const int rows = (int(count) + columns_ - 1) / columns_;
    while (cards_.size() < count) {
        Object* card = ScreenFile::Make("SummonCard", table_);
        card->Rename("card" + std::to_string(cards_.size()));
        cards_.push_back(card->Get<SummonCard>());
        ScreenFile::Make("CardGlow", glows_);
    }
    // Covers all cards ever created, so that those left from a larger result are hidden. A card
    // and its glow share the same index.
    for (size_t index = 0; index < cards_.size(); index++) {
        cards_[index]->object->SetActive(index < count);
        glows_->Child(int(index))->SetActive(index < count && show_.finds[index].rarity >= Find::Rare);
        if (index >= count) continue;
        const int column = int(index) % columns_, row = int(index) / columns_;
        const int inRow = std::min(columns_, int(count) - row * columns_);
        cards_[index]->Deal(show_.finds[index], layout.size, show_.drawn);
        // Centers each row by itself, even a shorter last one. For 12 cards in 10 columns with a
        // step of 130 by 148, the two cards of the second row lie at x = -65 and 65, and the rows
        // at y = 74 and -74.
        cards_[index]->object->SetAnchored({float(2 * column + 1 - inRow) * layout.step.x / 2,
                                            float(rows - 1 - 2 * row) * layout.step.y / 2});
        // Copies the card's position, so the card must have been placed before.
        LightFromBelow(index, layout.size);
    }
    dealt_ = true;
    for (Object* part : {table_, glows_}) part->SetActive(true);
    chest_->object->SetActive(false);
    glow_->object->SetActive(false);
    rays_->color = GoodsLook::InkOf(BestRarity(show_.finds)).WithAlpha(0.14f);
}

// All glows are drawn below all cards, so that no glow covers a neighboring card.
void ResultPanel::LightFromBelow(size_t index, float size) {
    Object& glow = *glows_->Child(int(index));
    glow.SetAnchored(cards_[index]->object->Anchored());
    glow.SetSize({2 * size, 2 * size});
    glow.Get<Image>()->color = GoodsLook::InkOf(show_.finds[index].rarity).WithAlpha(0.8f);
}

void ResultPanel::Flash(int rarity) {
    const auto fade = [this, ink = Lerp(GoodsLook::InkOf(rarity), Color::White(), 0.4f)](float progress) {
        flash_->color = ink.WithAlpha(0.6f * (1 - progress));
        flash_->SetEnabled(progress < 1);
    };
    // Otherwise an earlier flash that is still fading would set the same color in turn with this
    // one.
    Tween::KillAll(flash_->object);
    Tween::Run(flash_->object, Flashing, fade).OnRealTime();
}

void ResultPanel::Conclude() {
    // Goes by the number of finds, because cards_ may also hold hidden cards of a larger earlier
    // result.
    for (size_t n = 0; n < show_.finds.size(); n++) cards_[n]->Turn(false);
    spotlight_->Hide();
    skip_->SetActive(false);
    // Comes last, so that the callback already finds Revealing() false.
    onRevealed();
}
