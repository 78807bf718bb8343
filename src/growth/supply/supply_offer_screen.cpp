/*
 * Offers several pieces of armor as cards, of which the player takes one. TabEntered starts
 * RevealCards, which fetches an offer if none is held, draws the cards and turns them over in
 * order. SelectCard stores the choice, and ClaimSelected sends it and closes the screen. offer_
 * and cards_ run in parallel: a piece is shown on the card with its index, and selectedCard_ is an
 * index into both.
 */
#include "growth/supply/supply_offer_screen.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/armor.h"
#include "data/records/api.h"
#include "data/records/common_records.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/armor_slots.h"
#include "growth/kit/compare_card.h"
#include "session/net/request.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/supply.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/amounts.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/equipment_slots.h"
#include "ui/popups/goods_popup.h"

REGISTER_COMPONENT(SupplyOfferScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr float TurnSeconds = 0.2f;  // The time to turn over one card.

}  // namespace

void SupplyOfferScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Parts("sheet/cards", cards_);
    bind.Part("sheet/take", claimButton_);
    bind.Part("stage/slots", slots_);
    bind.On("Choose", this, &SupplyOfferScreen::SelectCard);
    bind.On("Take", this, &SupplyOfferScreen::ClaimSelected);
    ArmorSlots::AddAmount(*amounts);
}

std::string SupplyOfferScreen::LockReason(const ScreenArguments&) const {
    // The screen opens only if there is a crate to open and room in the bag for one more piece.
    // The missing crate is reported first.
    if (PlaySupply->supply <= 0) return GetText("supply_no_crates");
    return std::ssize(armors.sortedIds) >= Const->armorMaxCnt ? GetText("supply_maxarmor") : std::string();
}

std::string SupplyOfferScreen::Caption() const {
    return FormatString::TextInt(PlaySupply->supply);
}

void SupplyOfferScreen::TabEntered() {
    // The old choice is an index into an offer that may be replaced, so it can't be kept.
    selectedCard_ = None;
    for (CompareCard* card : cards_) card->object->SetActive(false);
    reveal_.Stop();
    reveal_ = RevealCards();
}

Routine SupplyOfferScreen::RevealCards() {
    // The time covers the first pause and one turn for each card. Three cards, for instance, give
    // 4 times 0.2, or 0.8 seconds.
    const Hold cover = InputCover::ShowForPause(TurnSeconds * float(1 + cards_.size()));
    // An offer that was fetched but not claimed is still held and is shown again without a
    // request.
    if (offer_.empty()) co_await FetchOffer();
    co_await RealSeconds(TurnSeconds);  // The sheet may still be sliding in.
    // Still empty means that the request failed or brought nothing, so there is nothing to choose.
    if (offer_.empty()) co_return ForceClose();
    // Fills the cards while they are hidden, so that each one already shows its piece when it
    // turns.
    Refresh();
    // The screen may close during a pause, so this is checked before each card.
    for (size_t n = 0; n < offer_.size() && IsOpen(); n++) {
        TurnCard(n);
        co_await RealSeconds(TurnSeconds);
    }
}

Routine SupplyOfferScreen::FetchOffer() {
    Request request(*this);
    if (const auto answer = co_await request.Send(Api::OpenSupply, nIdCnt{})) {
        offer_ = answer->result;
        // Pieces beyond the number of cards are dropped. The other methods rely on this when they
        // use an index of offer_ for cards_.
        offer_.resize(std::min(offer_.size(), cards_.size()));
    } else if (request.Error().code == eErrorCode::NOT_ENOUGH_SUPPLY) {
        // The server knows of fewer crates than this client does. With 0 stored, LockReason
        // refuses the next opening.
        PlaySupply->supply = 0;
    }
}

void SupplyOfferScreen::TurnCard(size_t index) {
    Object* card = cards_[index]->object;
    const int rarity = offer_[index].rarity;
    card->SetActive(true);
    // Growing from no width to full width at full height looks like a card being turned.
    card->SetScale({0, 1});
    Tween::Scale(card, {1, 1}, TurnSeconds).UseRealTime();
    auto& burst = PartOf<Particles>(*card, "burst");
    // The clamp keeps the name within the numbered effects: a rarity of 0 plays "reveal1".
    burst.SetEffect("reveal" + std::to_string(std::clamp(rarity, 1, Rarities::Highest)));
    burst.Play();
    Sounds::PlayCardOpen(rarity);
    if (rarity >= Rarities::S) Sounds::PlayInterface(SoundName::None, SoundName::None, SoundName::RareFind);
}

void SupplyOfferScreen::Draw() {
    for (size_t n = 0; n < offer_.size(); n++) {
        cards_[n]->Show(offer_[n], GetEquippedArmor(offer_[n].type));
        cards_[n]->SetMark(IsRecommended(offer_[n]) ? "supply_recommended" : "");
        cards_[n]->SetSelected(int(n) == selectedCard_);
    }
    const bool selected = selectedCard_ != None;
    claimButton_->SetPrice();
    // ClaimSelected uses selectedCard_ as an index without checking it, so the button must stay
    // locked until a card is chosen.
    if (!selected) claimButton_->SetLockReason(GetText("bag_box_pick_first"));
    ArmorSlots::Show(*slots_, PlayData->useArmorPreset);
    slots_->Select(selected ? ArmorSlots::SlotOf(offer_[selectedCard_].type) : EquipmentSlots::NoSlot);
}

void SupplyOfferScreen::SelectCard(int card) {
    if (IsBusy()) return;
    ButtonSound::Play();
    selectedCard_ = card;
    Refresh();
}

// Recommends a piece for an empty slot before any other, and then the one of the highest rank. Equal pieces
// are all recommended.
bool SupplyOfferScreen::IsRecommended(const cArmor& piece) const {
    // Pairs compare their first part first, and true is above false. A piece of rank 1 for an
    // empty slot therefore beats a piece of rank 9 for a filled one.
    const auto value = [](const cArmor& offered) {
        return std::pair(!GetEquippedArmor(offered.type), GetArmorRank(offered));
    };
    return value(piece) == value(*std::ranges::max_element(offer_, {}, value));
}

Routine SupplyOfferScreen::ClaimSelected() {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    // A copy, because the request takes time and offer_ is cleared before the method ends.
    const cArmor piece = offer_[selectedCard_];
    Request request(*this);
    const auto answer = co_await request.Send(Api::ChooseArmor, nIdTypeLock{piece.id, piece.type});
    // An answer counts only if it brings both the supply and the armor. After other errors the
    // method returns with the offer intact, so the player can try again.
    const bool claimed = answer && answer->playSupply && answer->playArmor;
    // SUPPLY_NO_SELECT means that the server no longer offers this piece. Then the screen closes, and fetches
    // a new offer when it opens again.
    if (!claimed && request.Error().code != eErrorCode::SUPPLY_NO_SELECT) co_return;
    // Emptied after a claim as well as after a refusal, because RevealCards would otherwise show
    // the old pieces at the next opening.
    offer_.clear();
    ForceClose();
    if (!claimed) co_return;
    AddArmor(*answer->playArmor);
    AddRecord(eCondition::SupplyUseNew, 1);
    GoodsPopup::Open({{answer->playArmor->type, answer->playArmor->id, 1}});
}
