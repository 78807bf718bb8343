#include "growth/pets/party_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "store/derived/texts.h"
#include "store/families/pets.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/places.h"
#include "ui/plan/tabs.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using PetRules::Nobody;

namespace {

constexpr int AllElements = 0;

SpriteRef IconOf(petType element) {
    return Assets::GetPetTypeIcon(int(element));
}

int PowerOf(int pet) {
    return GetPetPower(pet, 0);
}

// Returns the elements that the area asks for, which may repeat, and then all others.
std::vector<petType> FiltersFor(const Expedition& expedition) {
    std::vector<petType> elements;
    for (const PetRules::Wish& wish : expedition.Wishes({})) elements.push_back(wish.element);
    for (int n = int(petType::Normal); n <= int(petType::Pyro); ++n)
        if (std::ranges::count(elements, petType{n}) == 0) elements.push_back(petType{n});
    return elements;
}

const cPetSearch* OutWith(int pet) {
    return PetRules::OutWith(GetPlayPetSearches(), pet);
}

bool IsBack(int area) {
    return Expedition(area).Now() == Expedition::State::Back;
}

void TellWherePetsAre(int area) {
    Toast::Say(IsBack(area) ? "pet_search_comp" : "pet_search_away");
}

}  // namespace

void PartyPanel::Bind(Binder& bind) {
    bind.Part("sheet/expeditions/detail/pets", shelf_);
    bind.Part("sheet/expeditions/detail/elements", filters_);
    bind.Part("stage/party/places", places_);
    bind.Part("stage/party/power/valueText", power_);
    bind.Part("stage/party/bonus/valueText", bonus_);
    bind.Part("stage/party/bonus/icon", bonusIcon_);
    shelf_->onSelect = [this](int n) { TapPet(n); };
    filters_->onChoose = [this](int) { List(); };
    places_->onTap = [this](int slot) { TapPlace(slot); };
}

void PartyPanel::Begin(Expedition expedition) {
    expedition_ = expedition;
    picked_.assign(PetRules::PartySize, Nobody);
    elements_ = FiltersFor(expedition);
    filters_->Choose(AllElements);
    List();
}

const std::vector<int>& PartyPanel::Members() const {
    return expedition_.Out() ? expedition_.Out()->pets : picked_;
}

int PartyPanel::Power() const {
    int power = 0;
    for (const int id : Members()) power += PowerOf(id);
    return power;
}

bool PartyPanel::Gathering() const {
    return std::ranges::any_of(picked_, [](int id) { return id != Nobody; });
}

void PartyPanel::List() {
    const int filter = filters_->Chosen();
    listed_.clear();
    for (const auto& [id, pet] : GetPets())
        if (pet.have && (filter == AllElements || pet.petType == elements_.at(size_t(filter - 1))))
            listed_.push_back(id);
    std::ranges::stable_sort(listed_, std::greater(), PowerOf);
    shelf_->Show<GoodsItem>(int(listed_.size()),
                            [this](GoodsItem& tile, int n) { DrawTile(tile, listed_.at(size_t(n))); });
}

void PartyPanel::TapPet(int index) {
    const int id = listed_.at(size_t(index));
    if (expedition_.Now() == Expedition::State::Closed)
        return Toast::Open(FormatString::TextOpenStageClear(expedition_.OpeningStage()));
    if (expedition_.Out()) return TellWherePetsAre(expedition_.Area());
    if (const cPetSearch* out = OutWith(id)) return TellWherePetsAre(out->area);
    if (const auto selected = std::ranges::find(picked_, id); selected != picked_.end())
        return Dismiss(int(selected - picked_.begin()));
    const auto free = std::ranges::find(picked_, Nobody);
    if (free == picked_.end()) return Toast::Say("pet_search_full");
    *free = id;
    onChange();
    places_->FlyIn(int(free - picked_.begin()), shelf_->Cell(index));
}

void PartyPanel::TapPlace(int slot) {
    if (expedition_.Out()) return TellWherePetsAre(expedition_.Area());
    if (picked_.at(size_t(slot)) == Nobody) return Toast::Say("pet_search_choose");
    Dismiss(slot);
}

void PartyPanel::Dismiss(int slot) {
    picked_.at(size_t(slot)) = Nobody;
    onChange();
}

void PartyPanel::Draw() {
    shelf_->Redraw();
    DrawPlaces();
    DrawSums();
}

void PartyPanel::DrawTile(GoodsItem& tile, int id) const {
    const bool selected = std::ranges::count(picked_, id) > 0;
    tile.SetGoods(GoodsType::Pet, id, -1);
    tile.SetMarks({.worn = selected});
    tile.SetCount(FormatString::TextInt(PowerOf(id)));
    PartOf<Image>(*tile.object, "element").SetSprite(IconOf(GetPet(id)->petType));
    PartOf(*tile.object, "select").SetActive(selected);

    const cPetSearch* out = OutWith(id);
    Object& away = PartOf(*tile.object, "away");
    away.SetActive(out != nullptr);
    PartOf<Label>(away, "label").SetKey(out && IsBack(out->area) ? "pet_search_comp" : "pet_searching");
}

void PartyPanel::DrawPlaces() {
    for (int slot = 0; slot < places_->Count(); ++slot) {
        const int id = slot < std::ssize(Members()) ? Members()[slot] : Nobody;
        if (GetPet(id))
            places_->Fill(slot).SetGoods(GoodsType::Pet, id, -1);
        else
            places_->Empty(slot);
    }
}

void PartyPanel::DrawSums() {
    const dPetSearch& area = expedition_.Row();
    power_->SetText(
        FormatString::TextCountPerBlank(FormatString::TextInt(Power()), FormatString::TextInt(area.pp)));
    power_->color = Power() < area.pp ? Ink::Worse : Ink::Better;

    const auto wantedElements = expedition_.Wishes(Members());
    for (size_t index = 0; int(index) + 1 < filters_->Count(); ++index) {
        Object& tab = *filters_->At(int(index) + 1).object;
        tab.SetActive(index < elements_.size());
        if (index >= elements_.size()) continue;
        PartOf<Image>(tab, "icon").SetSprite(IconOf(elements_[index]));
        auto& tick = PartOf<Image>(tab, "met");
        tick.object->SetActive(index < wantedElements.size());
        if (index < wantedElements.size())
            tick.color = wantedElements[index].met ? Ink::Plain : Ink::Faint.WithAlpha(0.55f);
    }
    const nGoods boxes = PetRules::Bonus(area, wantedElements);
    bonusIcon_->SetSprite(Assets::GetIcon(boxes.propertyType, boxes.propertyId));
    bonus_->SetText("×" + FormatString::TextInt(boxes.propertyCount));
}
