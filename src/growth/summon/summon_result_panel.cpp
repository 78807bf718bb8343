#include "growth/summon/summon_result_panel.h"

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

REGISTER_COMPONENT(SummonResultPanel)

namespace {

// How cards are arranged: the fewer there are, the larger they are.
struct CardLayout {
    size_t maxCards;
    int columns;
    float cardSize;
    Vec2 spacing;  // Between the centers of neighboring cards.
};
constexpr CardLayout CardLayouts[] = {{1, 1, 200, {}},
                                      {10, 5, 148, {188, 196}},
                                      {30, 10, 112, {130, 148}},
                                      {48, 12, 100, {116, 122}},
                                      {SummonedItem::MaxCards, 16, 84, {90, 96}}};

// All times are in seconds.
constexpr float ShakeSeconds = 0.45f, ColorSeconds = 0.16f;
constexpr float FaceDownSeconds = 0.25f, MaxTotalDelay = 1.3f, MaxDelayPerCard = 0.11f;
constexpr float ChimeIntervalSeconds = 0.1f;  // Keeps the sounds of common cards apart.
constexpr float DelayBeforeRare = 0.25f, DelayAfterRare = 0.3f, FlashSeconds = 0.3f;

constexpr bool Animated = true;

int BestRarity(const std::vector<SummonedItem>& items) {
    return items.empty() ? 0 : std::ranges::max(items, {}, &SummonedItem::rarity).rarity;
}

}  // namespace

void SummonResultPanel::Bind(Binder& bind) {
    bind.Part("table/cards", table_);
    bind.Part("table/glows", glows_);
    bind.Part("table/rays", rays_);
    bind.Part("table/glow", glow_);
    bind.Part("table/chest", chest_);
    bind.Part("spotlight", spotlight_);
    bind.Part("flash", flash_);
    bind.Part("skipButton", skipButton_);
    bind.On("Skip", this, &SummonResultPanel::Skip);
}

void SummonResultPanel::StartReveal(Result result) {
    reveal_.Stop();
    result_ = std::move(result);
    dealt_ = false;
    object->SetActive(true);
    for (Object* part : {table_, glows_}) part->SetActive(false);
    spotlight_->Hide();
    skipButton_->SetActive(true);
    reveal_ = Reveal();
}

bool SummonResultPanel::IsRevealing() const {
    return skipButton_->IsActive();
}

void SummonResultPanel::Skip() {
    if (!IsRevealing()) return;
    reveal_.Stop();
    if (!dealt_) DealCards();
    Sounds::PlayInterface(SoundName::CardOpen);
    FinishReveal();
}

Routine SummonResultPanel::Reveal() {
    Sounds::PlayInterface(SoundName::None, SoundName::None,
                          result_.drawCount == 1 ? SoundName::OneSummon : SoundName::MultiSummon);
    if (!result_.fast) co_await ShakeChest();
    DealCards();
    if (!result_.fast) co_await RealSeconds(FaceDownSeconds);
    for (size_t index = 0; index < result_.items.size(); index++) {
        const SummonedItem& item = result_.items[index];
        if (!result_.fast || (item.isNew && item.rarity >= SummonedItem::Rare)) {
            co_await TurnCard(cards_[index]);
        } else {
            cards_[index]->TurnOver(Animated);
            if ((index + 1) % size_t(columns_) == 0) co_await NextFrame();
        }
    }
    FinishReveal();
}

// The light is white at first, then takes the color of each rarity up to the best one in the result.
Routine SummonResultPanel::ShakeChest() {
    chest_->SetSprite(result_.chestPicture);
    chest_->object->SetActive(true);
    glow_->object->SetActive(true);
    const int bestRarity = BestRarity(result_.items);
    const float seconds = ShakeSeconds + ColorSeconds * float(bestRarity);
    int shownRarity = -1;
    for (float time = 0; time < seconds; time += Time::RealDelta()) {
        const float progress = time / seconds;
        chest_->object->SetRotation(std::sin(time * 42) * 11 * progress);
        chest_->object->SetScale(1 + 0.3f * progress);
        glow_->object->SetScale(0.6f + progress);
        const int rarity = std::min(bestRarity, int(time / ColorSeconds));
        if (shownRarity != rarity) {
            shownRarity = rarity;
            glow_->color = GoodsLook::TextColorOf(rarity);
            rays_->color = glow_->color.WithAlpha(0.4f);
            Sounds::PlayForRarity(SoundName::LevelStep, rarity);
        }
        co_await NextFrame();
    }
    Flash(bestRarity);
}

Routine SummonResultPanel::TurnCard(SummonCard* card) {
    const SummonedItem item = card->Item();
    const bool rare = item.rarity >= SummonedItem::Rare;
    if (rare || item.spotlit) co_await RealSeconds(DelayBeforeRare);
    card->TurnOver(Animated);
    if (rare || Time::RealSeconds() >= nextChimeTime_) {
        Sounds::PlayForRarity(SoundName::CardOpen, item.rarity);
        nextChimeTime_ = Time::RealSeconds() + ChimeIntervalSeconds;
    }
    if (rare) Flash(item.rarity);
    if (item.spotlit) {
        co_await RealSeconds(spotlight_->Show(item));
        spotlight_->Hide();
    }
    const float delay = std::min(MaxDelayPerCard, MaxTotalDelay / float(result_.items.size()));
    co_await RealSeconds(rare && !item.spotlit ? DelayAfterRare : delay);
}

void SummonResultPanel::DealCards() {
    const size_t count = result_.items.size();
    const CardLayout& layout = *std::ranges::find_if(
        CardLayouts, [count](const CardLayout& candidate) { return count <= candidate.maxCards; });
    columns_ = std::clamp(int(count), 1, layout.columns);
    const int rows = (int(count) + columns_ - 1) / columns_;
    while (cards_.size() < count) {
        Object* card = ScreenFile::MakeFromTemplate("SummonCard", table_);
        card->Rename("card" + std::to_string(cards_.size()));
        cards_.push_back(card->Get<SummonCard>());
        ScreenFile::MakeFromTemplate("CardGlow", glows_);
    }
    for (size_t index = 0; index < cards_.size(); index++) {
        cards_[index]->object->SetActive(index < count);
        glows_->Child(int(index))
            ->SetActive(index < count && result_.items[index].rarity >= SummonedItem::Rare);
        if (index >= count) continue;
        const int column = int(index) % columns_, row = int(index) / columns_;
        const int inRow = std::min(columns_, int(count) - row * columns_);
        cards_[index]->Deal(result_.items[index], layout.cardSize, result_.drawCount);
        cards_[index]->object->SetAnchoredPosition({float(2 * column + 1 - inRow) * layout.spacing.x / 2,
                                                    float(rows - 1 - 2 * row) * layout.spacing.y / 2});
        PositionGlow(index, layout.cardSize);
    }
    dealt_ = true;
    for (Object* part : {table_, glows_}) part->SetActive(true);
    chest_->object->SetActive(false);
    glow_->object->SetActive(false);
    rays_->color = GoodsLook::TextColorOf(BestRarity(result_.items)).WithAlpha(0.14f);
}

// All glows are drawn below all cards, so that no glow covers a neighboring card.
void SummonResultPanel::PositionGlow(size_t index, float size) {
    Object& glow = *glows_->Child(int(index));
    glow.SetAnchoredPosition(cards_[index]->object->AnchoredPosition());
    glow.SetSize({2 * size, 2 * size});
    glow.Get<Image>()->color = GoodsLook::TextColorOf(result_.items[index].rarity).WithAlpha(0.8f);
}

void SummonResultPanel::Flash(int rarity) {
    const auto fade = [this,
                       color = Lerp(GoodsLook::TextColorOf(rarity), Color::White(), 0.4f)](float progress) {
        flash_->color = color.WithAlpha(0.6f * (1 - progress));
        flash_->SetEnabled(progress < 1);
    };
    Tween::KillAll(flash_->object);
    Tween::Run(flash_->object, FlashSeconds, fade).UseRealTime();
}

void SummonResultPanel::FinishReveal() {
    for (size_t n = 0; n < result_.items.size(); n++) cards_[n]->TurnOver(!Animated);
    spotlight_->Hide();
    skipButton_->SetActive(false);
    onRevealed();
}
