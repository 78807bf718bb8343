#pragma once

#include <functional>
#include <vector>

#include "growth/pets/expedition.h"

class Binder;
class GoodsItem;
class Image;
class Label;
class EquipmentSlots;
class SelectableList;
class Tabs;

// The party for an expedition: a list of the player's pets, sorted by power, with a filter for each element;
// the elements that the area asks for; five slots beside the hero, and the party's total power and bonus.
// While the area has an expedition, the slots show its pets.
class PartyPanel {
public:
    std::function<void()> onChange;

    void Bind(Binder& bind);
    void SetExpedition(Expedition expedition);  // Also clears the selected pets.
    void Draw();

    const std::vector<int>& Members() const;  // Returns a pet's id for each slot, or NoPet.
    int Power() const;
    bool HasSelectedPets() const;

private:
    void ListPets();
    void TapPet(int index);
    void TapSlot(int slot);
    void RemovePet(int slot);
    void DrawTile(GoodsItem& tile, int id) const;
    void DrawSlots();
    void DrawWishes();
    void DrawTotals();

    Expedition expedition_{1};
    std::vector<int> selectedPets_;
    std::vector<int> listedPets_;
    SelectableList* petList_ = nullptr;
    Tabs* filters_ = nullptr;  // Sorted like petType. The first one shows all pets.
    std::vector<Image*> wishes_;
    EquipmentSlots* slots_ = nullptr;
    Label *power_ = nullptr, *bonus_ = nullptr;
    Image* bonusIcon_ = nullptr;
};
