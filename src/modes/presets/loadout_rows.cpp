/*
 * Shows the four set choices of a loadout and what each chosen set contains. `sets_` holds the
 * choice: Show replaces it as a whole, and a picker changes one number in it and then calls
 * `onSelect`. That alone doesn't redraw the tiles, so the owner has to call Show again, as
 * PresetsScreen does when it draws. Nothing here equips or saves a set.
 */
#include "modes/presets/loadout_rows.h"

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"
#include "store/rows.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/set_picker.h"

REGISTER_COMPONENT(LoadoutRows)

namespace {

using namespace DataHandler;

// Ties a row to its name in the template, its number in SetChoice and its count of sets. The index
// is also that of `pickers_`, so both need the same length. The counts follow the array sizes in
// the player's data.
constexpr struct {
    const char* name;
    int SetChoice::* set;
    int setCount;
} Kinds[] = {{"armor", &SetChoice::armor, std::tuple_size_v<decltype(cPlayData::armorPresets)>},
             {"skills", &SetChoice::skills, std::tuple_size_v<decltype(cPlayData::skillPresets)>},
             {"pets", &SetChoice::pets, std::tuple_size_v<decltype(cPlayData::petPresets)>},
             {"abilities", &SetChoice::abilities, std::tuple_size_v<decltype(cAwakenData::extras)>}};

constexpr int ActiveSkillSlots = dConst::PresetSkillActiveLen;  // The slots after them are for passive ones.

void DrawArmor(GoodsItem& tile, int slot, int id) {
    // The slots must be in the order of the goods types: slot 0 is ArmorCap, slot 1 the type after
    // it.
    tile.SetGoods(GoodsType::ArmorCap + slot, id, -1);
    tile.SetLevel(GetArmorLevelById(id));
}

void DrawSkill(GoodsItem& tile, int slot, int id) {
    const bool active = slot < ActiveSkillSlots;
    const int kind = active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill;
    // The bonus is added only to the level shown: a skill of level 12 with a bonus of 3 shows 15.
    const int bonus =
        StatTotals::Instance.TotalInt(active ? eEffectType::ActiveLvInc : eEffectType::PassiveLvInc);
    tile.SetGoods(kind, id, -1);
    tile.SetLevel(GetSkillLevel(kind, id) + bonus);
    tile.SetMarks({.awakening = GetSkillAwakenLevel(kind, id)});
}

void DrawPet(GoodsItem& tile, int, int id) {
    tile.SetGoods(GoodsType::Pet, id, -1);
    // The level is set only if the pet is found.
    if (const dPet* pet = GetPet(id)) tile.SetLevel(pet->level);
}

// Draws the slots that exist both in the set and on the screen. A negative id is an empty slot and
// hides its tile: with the ids 5, -1, 7 the middle tile is hidden, and `draw` still gets slot 2
// for the last one.
template <size_t Count>
void DrawTiles(const std::vector<GoodsItem*>& tiles, const std::array<int, Count>& ids,
               void (*draw)(GoodsItem& tile, int slot, int id)) {
    for (size_t slot = 0; slot < std::min(Count, tiles.size()); ++slot) {
        GoodsItem& tile = *tiles[slot];
        tile.object->SetActive(ids[slot] >= 0);
        if (ids[slot] >= 0) draw(tile, int(slot), ids[slot]);
    }
}

}  // namespace

void LoadoutRows::Bind(Binder& bind) {
    bind.Parts("armor/slots", armor_);
    bind.Parts("skills/slots", skills_);
    bind.Parts("pets/slots", pets_);
    bind.Part("abilities/slots", abilities_);
    bind.Part("skills/overlay", skillOverlay_);
    for (size_t row = 0; row < pickers_.size(); ++row) {
        bind.Part(std::string(Kinds[row].name) + "/picker", pickers_[row]);
        // `row` is captured by value because the picker calls this long after the loop. The owner
        // must have assigned `onSelect` by then, since calling an empty std::function throws.
        pickers_[row]->onSelect = [this, row](int set) {
            sets_.*Kinds[row].set = set;
            onSelect();
        };
    }
}

void LoadoutRows::Show(SetChoice sets) {
    // Comes first, because DrawAbilities reads `sets_` and not the parameter.
    sets_ = sets;
    for (size_t row = 0; row < pickers_.size(); ++row)
        pickers_[row]->Show(Kinds[row].setCount, sets.*Kinds[row].set);
    DrawTiles(armor_, PresetOf(PlayData->armorPresets, sets.armor), DrawArmor);
    DrawTiles(skills_, PresetOf(PlayData->skillPresets, sets.skills), DrawSkill);
    DrawTiles(pets_, PresetOf(PlayData->petPresets, sets.pets), DrawPet);
    DrawAbilities();
}

void LoadoutRows::HideSkills(bool hidden) {
    // Only covers the row: Sets() still returns the number of the skill set.
    skillOverlay_->SetActive(hidden);
}

void LoadoutRows::DrawAbilities() {
    const auto ids = PresetOf(awakening.state->extras, sets_.abilities);
    for (int slot = 0; slot < std::min<int>(ids.size(), abilities_->ChildCount()); ++slot) {
        Object& line = *abilities_->Child(slot);
        auto &name = PartOf<Label>(line, "nameText"), &value = PartOf<Label>(line, "valueText");
        // With `awaken` at 2, slots 0 and 1 are unlocked, and slot 2 shows the condition with the
        // number 3. An unlocked slot without an ability shows the text for empty in the color of
        // rarity 0.
        const bool isUnlocked = slot < awakening.state->awaken;
        const dExtraAbility* ability = isUnlocked ? GetExtraAbility(ids[slot]) : nullptr;
        name.color = value.color =
            isUnlocked ? GoodsLook::TextColorOf(ability ? ability->rarity : 0) : TextColors::Faint;
        name.SetText(ability ? FormatString::TextEffectTitle(ability->abilityType)
                     : isUnlocked
                         ? LocalizationText::GetText("efc0")  // "Empty".
                         : Text::Format(LocalizationText::GetText("awaken_unlock_slot_condition"), slot + 1));
        value.SetText(
            ability ? "+" + FormatString::TextEffectValue(ability->abilityType, ability->abilityValue) : "");
    }
}
