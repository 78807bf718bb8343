#pragma once

#include <functional>
#include <vector>

#include "growth/pets/expedition.h"

class Binder;
class GoodsItem;
class Image;
class Label;
class Places;
class Shelf;
class Tabs;

// The party of one expedition: the player's pets by power to pick from, the five places at the hero, and what
// they come to. All elements are filters of the list, and those that the area asks for are the first. For an
// expedition that is out it shows only the pets that went.
class PartyPanel {
public:
    std::function<void()> onChange;

    void Bind(Binder& bind);
    void Begin(Expedition expedition);  // with nobody picked
    void Draw();

    const std::vector<int>& Members() const;  // one a place
    int Power() const;
    bool Gathering() const;  // somebody is picked

private:
    void List();
    void TapPet(int n);
    void TapPlace(int place);
    void Dismiss(int place);
    void DrawTile(GoodsItem& tile, int id) const;
    void DrawPlaces();
    void DrawSums();

    Expedition expedition_{1};
    std::vector<int> picked_;
    std::vector<int> listed_;
    std::vector<petType> elements_;  // of the filters after "all"
    Shelf* shelf_ = nullptr;
    Tabs* filters_ = nullptr;
    Places* places_ = nullptr;
    Label *power_ = nullptr, *bonus_ = nullptr;
    Image* bonusIcon_ = nullptr;
};
