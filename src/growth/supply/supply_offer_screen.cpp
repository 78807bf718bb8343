#include "growth/supply/supply_offer_screen.h"

#include <algorithm>
#include <utility>

#include "assets/assets.h"
#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/armor.h"
#include "data/records/api.h"
#include "data/records/shapes.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/armor_places.h"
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
#include "ui/plan/places.h"
#include "ui/plan/power_plate.h"
#include "ui/popups/goods_popup.h"

REGISTER_COMPONENT(SupplyOfferScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr float Turning = 0.2f;  // For each card.

}  // namespace

void SupplyOfferScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Parts("sheet/cards", cards_);
    bind.Part("sheet/take", take_);
    bind.Part("stage/top", picker_);
    bind.Part("stage/places", places_);
    bind.On("Choose", this, &SupplyOfferScreen::Choose);
    bind.On("Take", this, &SupplyOfferScreen::Take);
    ArmorPlaces::DefineAmount(*amounts);
    // Another set changes the selection only if the player has kept the recommended card.
    picker_->onPick = [this](int set) {
        const bool bestSelected = chosen_ == BestCard();
        CompareWith(set);
        if (bestSelected) chosen_ = BestCard();
        Refresh();
    };
}

std::string SupplyOfferScreen::LockedText(const Opening&) const {
    if (PlaySupply->supply <= 0) return GetText("supply_no_crates");
    return std::ssize(armors.order) >= Const->armorMaxCnt ? GetText("supply_maxarmor") : std::string();
}

std::string SupplyOfferScreen::Caption() const {
    return FormatString::TextInt(PlaySupply->supply);
}

void SupplyOfferScreen::TabEntered() {
    CompareWith(PlayData->useArmorPreset);
    OpenCrate();
}

void SupplyOfferScreen::CompareWith(int set) {
    set_ = set;
    power->ShowPowerOf([set] { return StrengthWithArmorSet(set); });
}

void SupplyOfferScreen::Closed() {
    if (!taken_.empty())
        GoodsPopup::Open(std::exchange(taken_, {}), {.title = GetText("supply_in_bag")},
                         {.seconds = GoodsRules::Glance});
}

void SupplyOfferScreen::OpenCrate() {
    chosen_ = None;
    for (CompareCard* card : cards_) card->object->SetActive(false);
    revealing_.Stop();
    revealing_ = Reveal();
}

Routine SupplyOfferScreen::Reveal() {
    const Hold cover = InputCover::Pause(Turning * float(1 + cards_.size()));
    if (offer_.empty()) co_await Fetch();
    co_await RealSeconds(Turning);  // Waits until the sheet has slid in.
    if (offer_.empty()) co_return Shut();
    Refresh();
    for (size_t n = 0; n < offer_.size() && IsOpen(); n++) {
        TurnCard(n);
        co_await RealSeconds(Turning);
    }
    chosen_ = BestCard();
    Refresh();
}

Routine SupplyOfferScreen::Fetch() {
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
    Tween::Scale(card, {1, 1}, Turning).OnRealTime();
    auto& burst = PartOf<Particles>(*card, "burst");
    burst.SetEffect("reveal" + std::to_string(std::clamp(rarity, 1, Rarities::Highest)));
    burst.Play();
    Sounds::PlayForRarity(SoundName::CardOpen, rarity);
    if (rarity >= Rarities::S) Sounds::PlayInterface(SoundName::None, SoundName::None, SoundName::RareFind);
}

void SupplyOfferScreen::Draw() {
    const bool ready = chosen_ != None;
    const int best = ready ? BestCard() : None;
    for (size_t n = 0; n < offer_.size(); n++) {
        cards_[n]->Show(offer_[n], GetArmorOfSet(set_, offer_[n].type));
        cards_[n]->SetMark(int(n) == best ? "supply_recommended" : "");
        cards_[n]->SetSelected(int(n) == chosen_);
    }
    take_->object->SetActive(ready);

    const cArmor* piece = ready ? &offer_[chosen_] : nullptr;
    picker_->Show(int(PlayData->armorPresets.size()), set_);
    ArmorPlaces::Show(*places_, set_);
    places_->Select(piece ? ArmorPlaces::PlaceOf(piece->type) : Places::None);
    power->Preview(piece ? PowerGainedBy(*piece, set_) : 0);
}

void SupplyOfferScreen::Choose(int card) {
    if (Busy()) return;
    ButtonSound::Play();
    chosen_ = card;
    Refresh();
}

// Returns the card that adds the most power beyond what the best piece in the bag would add. If none adds
// any, returns the one that gives the most blueprints when it is dismantled.
int SupplyOfferScreen::BestCard() const {
    const auto valueOf = [this](const cArmor& piece) {
        BigInt bestInBag = 0;
        for (const int id : GetArmorIndexes(piece.type))
            bestInBag = std::max(bestInBag, PowerGainedBy(*GetArmorById(id), set_));
        return std::pair(std::max(PowerGainedBy(piece, set_) - bestInBag, BigInt(0)),
                         GetArmorBlueprints(piece));
    };
    return offer_.empty() ? None : int(std::ranges::max_element(offer_, {}, valueOf) - offer_.begin());
}

Routine SupplyOfferScreen::Take() {
    if (Busy() || chosen_ == None) co_return;
    ButtonSound::Play();
    const cArmor piece = offer_[chosen_];
    Request request(*this);
    const auto answer = co_await request.Send(Api::ChooseArmor, nIdTypeLock{piece.id, piece.type});
    const bool claimed = answer && answer->playSupply && answer->playArmor;
    if (!claimed && request.Error().code != eErrorCode::SUPPLY_NO_SELECT) co_return;
    offer_.clear();
    if (!claimed) co_return Shut();

    AddArmor(*answer->playArmor);
    AddRecord(eCondition::SupplyUseNew, 1);
    taken_.emplace_back(answer->playArmor->type, answer->playArmor->id, 1);
    LockedText({}).empty() ? OpenCrate() : Shut();
}
