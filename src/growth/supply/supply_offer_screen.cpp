#include "growth/supply/supply_offer_screen.h"

#include <algorithm>
#include <utility>

#include "assets/assets.h"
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
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/supply.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/amounts.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/equipment_slots.h"
#include "ui/plan/power_plate.h"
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
    bind.Part("stage/top", setPicker_);
    bind.Part("stage/slots", slots_);
    bind.On("Choose", this, &SupplyOfferScreen::SelectCard);
    bind.On("Take", this, &SupplyOfferScreen::ClaimSelected);
    ArmorSlots::AddAmount(*amounts);
    // Another set changes the selection only if the player has kept the recommended card.
    setPicker_->onSelect = [this](int set) {
        const bool bestSelected = selectedCard_ == BestCard();
        CompareWithSet(set);
        if (bestSelected) selectedCard_ = BestCard();
        Refresh();
    };
}

std::string SupplyOfferScreen::LockReason(const ScreenArguments&) const {
    if (PlaySupply->supply <= 0) return GetText("supply_no_crates");
    return std::ssize(armors.sortedIds) >= Const->armorMaxCnt ? GetText("supply_maxarmor") : std::string();
}

std::string SupplyOfferScreen::Caption() const {
    return FormatString::TextInt(PlaySupply->supply);
}

void SupplyOfferScreen::TabEntered() {
    CompareWithSet(PlayData->useArmorPreset);
    OpenCrate();
}

void SupplyOfferScreen::CompareWithSet(int set) {
    comparedSet_ = set;
    powerPlate->ShowPowerOf([set] { return StrengthWithArmorSet(set); });
}

void SupplyOfferScreen::Closed() {
    if (!claimedPieces_.empty())
        GoodsPopup::Open(std::exchange(claimedPieces_, {}), {.title = GetText("supply_in_bag")},
                         {.closeAfterSeconds = GoodsPopupOptions::BriefSeconds});
}

void SupplyOfferScreen::OpenCrate() {
    selectedCard_ = None;
    for (CompareCard* card : cards_) card->object->SetActive(false);
    reveal_.Stop();
    reveal_ = RevealCards();
}

Routine SupplyOfferScreen::RevealCards() {
    const Hold cover = InputCover::ShowForPause(TurnSeconds * float(1 + cards_.size()));
    if (offer_.empty()) co_await FetchOffer();
    co_await RealSeconds(TurnSeconds);  // The sheet may still be sliding in.
    if (offer_.empty()) co_return ForceClose();
    Refresh();
    for (size_t n = 0; n < offer_.size() && IsOpen(); n++) {
        TurnCard(n);
        co_await RealSeconds(TurnSeconds);
    }
    selectedCard_ = BestCard();
    Refresh();
}

Routine SupplyOfferScreen::FetchOffer() {
    Request request(*this);
    if (const auto answer = co_await request.Send(Api::OpenSupply, nIdCnt{})) {
        offer_ = answer->result;
        offer_.resize(std::min(offer_.size(), cards_.size()));
    } else if (request.Error().code == eErrorCode::NOT_ENOUGH_SUPPLY) {
        PlaySupply->supply = 0;
    }
}

void SupplyOfferScreen::TurnCard(size_t index) {
    Object* card = cards_[index]->object;
    const int rarity = offer_[index].rarity;
    card->SetActive(true);
    card->SetScale({0, 1});
    Tween::Scale(card, {1, 1}, TurnSeconds).UseRealTime();
    auto& burst = PartOf<Particles>(*card, "burst");
    burst.SetEffect("reveal" + std::to_string(std::clamp(rarity, 1, Rarities::Highest)));
    burst.Play();
    Sounds::PlayForRarity(SoundName::CardOpen, rarity);
    if (rarity >= Rarities::S) Sounds::PlayInterface(SoundName::None, SoundName::None, SoundName::RareFind);
}

void SupplyOfferScreen::Draw() {
    const bool ready = selectedCard_ != None;
    const int best = ready ? BestCard() : None;
    for (size_t n = 0; n < offer_.size(); n++) {
        cards_[n]->Show(offer_[n], GetArmorOfSet(comparedSet_, offer_[n].type));
        cards_[n]->SetMark(int(n) == best ? "supply_recommended" : "");
        cards_[n]->SetSelected(int(n) == selectedCard_);
    }
    claimButton_->object->SetActive(ready);

    const cArmor* piece = ready ? &offer_[selectedCard_] : nullptr;
    setPicker_->Show(int(PlayData->armorPresets.size()), comparedSet_);
    ArmorSlots::Show(*slots_, comparedSet_);
    slots_->Select(piece ? ArmorSlots::SlotOf(piece->type) : EquipmentSlots::NoSlot);
    powerPlate->PreviewChange(piece ? PowerGainedBy(*piece, comparedSet_) : 0);
}

void SupplyOfferScreen::SelectCard(int card) {
    if (IsBusy()) return;
    ButtonSound::Play();
    selectedCard_ = card;
    Refresh();
}

// Returns the card that adds the most power beyond what the best piece in the bag would add. If none adds
// any, returns the one that gives the most blueprints when it is dismantled.
int SupplyOfferScreen::BestCard() const {
    const auto valueOf = [this](const cArmor& piece) {
        BigInt bestInBag = 0;
        for (const int id : GetArmorIndexes(piece.type))
            bestInBag = std::max(bestInBag, PowerGainedBy(*GetArmorById(id), comparedSet_));
        return std::pair(std::max(PowerGainedBy(piece, comparedSet_) - bestInBag, BigInt(0)),
                         GetArmorBlueprints(piece));
    };
    return offer_.empty() ? None : int(std::ranges::max_element(offer_, {}, valueOf) - offer_.begin());
}

Routine SupplyOfferScreen::ClaimSelected() {
    if (IsBusy() || selectedCard_ == None) co_return;
    ButtonSound::Play();
    const cArmor piece = offer_[selectedCard_];
    Request request(*this);
    const auto answer = co_await request.Send(Api::ChooseArmor, nIdTypeLock{piece.id, piece.type});
    const bool claimed = answer && answer->playSupply && answer->playArmor;
    // SUPPLY_NO_SELECT means that the server no longer offers this piece. Then the screen closes, and fetches
    // a new offer when it opens again.
    if (!claimed && request.Error().code != eErrorCode::SUPPLY_NO_SELECT) co_return;
    offer_.clear();
    if (!claimed) co_return ForceClose();

    AddArmor(*answer->playArmor);
    AddRecord(eCondition::SupplyUseNew, 1);
    claimedPieces_.emplace_back(answer->playArmor->type, answer->playArmor->id, 1);
    LockReason({}).empty() ? OpenCrate() : ForceClose();
}
