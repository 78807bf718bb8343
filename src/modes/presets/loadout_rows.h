#pragma once

#include <array>
#include <functional>
#include <vector>

#include "engine/scene/object.h"
#include "store/families/presets.h"

class GoodsItem;
class SetPicker;

// The four rows of a loadout: armor, skills, pets and abilities. Each has arrows to select a set, and shows
// what is in it.
class LoadoutRows : public Component {
public:
    std::function<void()> onSelect;

    void Show(SetChoice sets);
    const SetChoice& Sets() const { return sets_; }
    void HideSkills(bool hidden);  // For Horde Night, which doesn't use the skill set.

    void Bind(Binder& bind) override;

private:
    void DrawAbilities();

    SetChoice sets_;
    std::array<SetPicker*, 4> pickers_{};
    std::vector<GoodsItem*> armor_, skills_, pets_;
    Object* abilities_ = nullptr;
    Object* skillOverlay_ = nullptr;
};
