/*
 * Lets the player put together a party for one area and shows how well it fits. Taps change only
 * selectedPets_ and then call onChange, whose owner is expected to have the panel drawn again.
 * What is drawn comes from Members(), which switches to the store's party once the area has an
 * expedition. Call Bind first, then set onChange, and call SetExpedition before drawing.
 */
#include "growth/pets/party_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "store/derived/texts.h"
#include "store/families/pets.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/equipment_slots.h"
#include "ui/plan/tabs.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using PetRules::NoPet;

namespace {

SpriteRef ElementIcon(petType element) {
    return Assets::GetPetTypeIcon(int(element));
}

int PowerOf(int pet) {
    return GetPetPower(pet);
}

const cPetSearch* PartyWith(int pet) {
    return PetRules::FindExpeditionWith(GetExpeditionStates(), pet);
}

bool HasReturned(int area) {
    return Expedition(area).CurrentState() == Expedition::State::Returned;
}

void ShowPetsAreAway(int area) {
    Toast::OpenByKey(HasReturned(area) ? "pet_search_claim_first" : "pet_search_away");
}

}  // namespace

void PartyPanel::Bind(Binder& bind) {
    bind.Part("sheet/expeditions/detail/pets", petList_);
    bind.Part("sheet/expeditions/detail/filters", filters_);
    bind.Parts("sheet/expeditions/detail/wishes", wishes_);
    bind.Part("stage/party/slots", slots_);
    bind.Part("stage/party/power/valueText", power_);
    bind.Part("stage/party/bonus/valueText", bonus_);
    bind.Part("stage/party/bonus/icon", bonusIcon_);
    // The list passes an index into listedPets_, not a pet's id.
    petList_->onSelect = [this](int n) { TapPet(n); };
    filters_->onSelect = [this](int) { ListPets(); };
    slots_->onTap = [this](int slot) { TapSlot(slot); };
}

void PartyPanel::SetExpedition(Expedition expedition) {
    expedition_ = expedition;
    // Before the first call selectedPets_ is empty. From then on it has one entry per slot, and
    // NoPet marks a free one.
    selectedPets_.assign(PetRules::PartySize, NoPet);
    ListPets();
}

// The expedition's own pets go before the selected ones, so that slots, power and wishes describe
// those who really went. The reference can lead into the party's record, so don't keep it while
// expedition states change.
const std::vector<int>& PartyPanel::Members() const {
    return expedition_.Party() ? expedition_.Party()->pets : selectedPets_;
}

int PartyPanel::Power() const {
    int power = 0;
    // Free slots are added too, so the total relies on GetPetPower returning 0 for NoPet.
    for (const int id : Members()) power += PowerOf(id);
    return power;
}

// Looks only at the player's choice, not at pets that are already on an expedition, unlike
// Members().
bool PartyPanel::HasSelectedPets() const {
    return std::ranges::any_of(selectedPets_, [](int id) { return id != NoPet; });
}

void PartyPanel::ListPets() {
    const petType filter{filters_->Selected()};
    listedPets_.clear();
    for (const auto& [id, pet] : GetPets())
        if (pet.have && (filter == petType::All || pet.petType == filter)) listedPets_.push_back(id);
    // Strongest first. Pets of equal power keep their order from GetPets(): powers of 50, 80 and
    // 50 for pets 1, 2 and 3 give 2, 1, 3.
    std::ranges::stable_sort(listedPets_, std::greater(), PowerOf);
    petList_->Show<GoodsItem>(int(listedPets_.size()),
                              [this](GoodsItem& tile, int n) { DrawTile(tile, listedPets_.at(size_t(n))); });
}

// The checks go from the area to the single pet, and the first that applies ends the tap. Only a
// pet that is at home in an open area without a party gets as far as being selected. A second tap
// removes it again.
void PartyPanel::TapPet(int index) {
    const int id = listedPets_.at(size_t(index));
    if (expedition_.CurrentState() == Expedition::State::Locked)
        return Toast::Open(FormatString::TextOpenStageClear(expedition_.UnlockStage()));
    if (expedition_.Party()) return ShowPetsAreAway(expedition_.Area());
    if (const cPetSearch* party = PartyWith(id)) return ShowPetsAreAway(party->area);
    if (const auto selected = std::ranges::find(selectedPets_, id); selected != selectedPets_.end())
        return RemovePet(int(selected - selectedPets_.begin()));
    // Takes the first gap, so a pet chosen after slot 1 was cleared goes there, even if later
    // slots are filled.
    const auto free = std::ranges::find(selectedPets_, NoPet);
    if (free == selectedPets_.end()) return Toast::OpenByKey("pet_search_full");
    *free = id;
    // onChange must be set by now, since calling an empty std::function throws.
    onChange();
    slots_->PlayFlyIn(int(free - selectedPets_.begin()), petList_->Cell(index));
}

void PartyPanel::TapSlot(int slot) {
    if (expedition_.Party()) return ShowPetsAreAway(expedition_.Area());
    if (selectedPets_.at(size_t(slot)) == NoPet) return Toast::OpenByKey("pet_search_choose");
    RemovePet(slot);
}

void PartyPanel::RemovePet(int slot) {
    selectedPets_.at(size_t(slot)) = NoPet;
    onChange();
}

void PartyPanel::Draw() {
    petList_->Redraw();
    DrawSlots();
    DrawWishes();
    DrawTotals();
}

void PartyPanel::DrawTile(GoodsItem& tile, int id) const {
    const bool selected = std::ranges::count(selectedPets_, id) > 0;
    tile.SetGoods(GoodsType::Pet, id, -1);
    tile.SetMarks({.checked = selected});
    tile.SetCount(FormatString::TextInt(PowerOf(id)));
    PartOf<Image>(*tile.object, "element").SetSprite(ElementIcon(GetPet(id)->petType));
    PartOf(*tile.object, "select").SetActive(selected);

    // Searches all parties, because a pet in this list can be away in another area.
    const cPetSearch* party = PartyWith(id);
    Object& away = PartOf(*tile.object, "away");
    away.SetActive(party != nullptr);
    PartOf<Label>(away, "label")
        .SetKey(party && HasReturned(party->area) ? "pet_search_comp" : "pet_searching");
}

void PartyPanel::DrawSlots() {
    for (int slot = 0; slot < slots_->Count(); ++slot) {
        // A party from the store can have fewer entries than there are slots. The rest count as
        // NoPet.
        const int id = slot < std::ssize(Members()) ? Members()[slot] : NoPet;
        if (GetPet(id))
            slots_->ShowTile(slot).SetGoods(GoodsType::Pet, id, -1);
        else
            slots_->Clear(slot);
    }
}

// An element that the area asks for is gray until the party has a pet for it.
void PartyPanel::DrawWishes() {
    const auto wishes = expedition_.ElementWishes(Members());
    for (size_t index = 0; index < wishes_.size(); ++index) {
        wishes_[index]->object->SetActive(index < wishes.size());
        if (index >= wishes.size()) continue;
        wishes_[index]->SetSprite(ElementIcon(wishes[index].element));
        wishes_[index]->color = wishes[index].isMet ? TextColors::Plain : TextColors::LockedPicture;
    }
}

void PartyPanel::DrawTotals() {
    const dPetSearch& area = expedition_.Row();
    power_->SetText(
        FormatString::TextCountPerBlank(FormatString::TextInt(Power()), FormatString::TextInt(area.pp)));
    // Equal power is enough, as it is for the start button: 500 of 500 is shown as Better.
    power_->color = Power() < area.pp ? TextColors::Worse : TextColors::Better;

    // Uses the wishes that the present members meet, so the bonus follows each change of the
    // party.
    const nGoods boxes = PetRules::BonusBoxes(area, expedition_.ElementWishes(Members()));
    bonusIcon_->SetSprite(Assets::GetIcon(boxes.propertyType, boxes.propertyId));
    bonus_->SetText("×" + FormatString::TextInt(boxes.propertyCount));
}
