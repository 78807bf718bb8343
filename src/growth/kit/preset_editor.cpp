/*
 * Lays unsaved edits over the sets in the store. Reads go through IdAt, which prefers an edit to
 * the stored id; changes go through SetSlot, and only Apply writes them to the store. A table of
 * fields for each kind lets the same code serve armor, skills and pets.
 */
#include "growth/kit/preset_editor.h"

#include <span>

#include "store/families/armor.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/skills.h"
#include "ui/popups/toast.h"

namespace {

using DataHandler::PlayData;

// Returns no slots if the set doesn't exist.
template <auto sets>
std::span<const int> SlotsOf(int set) {
    const auto& all = (*PlayData).*sets;
    // The cast turns a negative set into a huge number, so one comparison rejects both ends.
    return size_t(set) < all.size() ? std::span<const int>(all[set]) : std::span<const int>();
}

struct PresetFields {
    std::span<const int> (*slotsOf)(int set);
    int cPlayData::* setInUse;
    void (*edit)(int set, int slot, int id);
    int SetChoice::* setChoice;  // Null if the hero doesn't use a set as soon as it is shown.
};

const PresetFields& PresetFieldsOf(PresetEditor::Kind kind) {
    using namespace DataHandler;
    // Indexed by the value of PresetEditor::Kind, so the order must match that enum.
    static constexpr PresetFields kinds[] = {
        {SlotsOf<&cPlayData::armorPresets>, &cPlayData::useArmorPreset, FillArmorSlot, &SetChoice::armor},
        {SlotsOf<&cPlayData::skillPresets>, &cPlayData::usePreset, FillSkillSlot, nullptr},
        {SlotsOf<&cPlayData::petPresets>, &cPlayData::usePetPreset, FillPetSlot, &SetChoice::pets},
    };
    return kinds[size_t(kind)];
}

}  // namespace

void PresetEditor::Open() {
    const int setInUse = (*PlayData).*PresetFieldsOf(kind_).setInUse;
    // Keeps the set that the player was looking at unless the set in use has changed meanwhile. If
    // set 2 is in use and he left set 4 open, he finds 4 again.
    if (std::exchange(setInUse_, setInUse) != setInUse) shownSet_ = setInUse;
}

int PresetEditor::ShownSet() const {
    const PresetFields& fields = PresetFieldsOf(kind_);
    return fields.setChoice ? (*PlayData).*fields.setInUse : shownSet_;
}

void PresetEditor::ShowSet(int set) {
    if (set < 0 || set >= SetCount || set == ShownSet()) return;
    shownSet_ = set;
    const PresetFields& fields = PresetFieldsOf(kind_);
    // Edits to skills stay pending when another set is shown. They aren't mixed up, as each is
    // stored under its own set.
    if (!fields.setChoice) return;
    Apply();
    DataHandler::SelectSet(fields.setChoice, set);
    // Choosing a set counts as saving, even if no slot was edited.
    saved_ = true;
}

void PresetEditor::Close() {
    Apply();
    if (!saved_) return;
    saved_ = false;
    Toast::OpenByKey("msg_saved");
}

int PresetEditor::IdAt(int set, int slot) const {
    // An emptied slot is an edit too, with the id Empty, and hides the item that the store still
    // has there.
    if (const auto edit = edits_.find({set, slot}); edit != edits_.end()) return edit->second;
    const std::span<const int> ids = PresetFieldsOf(kind_).slotsOf(set);
    return slot >= 0 && slot < std::ssize(ids) ? ids[slot] : Empty;
}

int PresetEditor::SlotOf(int id, Range range) const {
    for (int slot = range.first; slot <= range.last; ++slot)
        if (IdAt(slot) == id) return slot;
    return NoSlot;
}

bool PresetEditor::IsInAnySet(int id, Range range) const {
    for (int set = 0; set < SetCount; ++set)
        for (int slot = range.first; slot <= range.last; ++slot)
            if (IdAt(set, slot) == id) return true;
    return false;
}

int PresetEditor::EquipInFreeSlot(int id, Range range) {
    // Looking for the id Empty finds the first free slot.
    const int slot = SlotOf(id, range) == NoSlot ? SlotOf(Empty, range) : NoSlot;
    if (slot != NoSlot) SetSlot(slot, id);
    return slot;
}

bool PresetEditor::Equip(int id, int slot, Range range) {
    if (slot < range.first || slot > range.last || IdAt(slot) == id) return false;
    // Must read the target slot before it is overwritten. With 7, 8, 9 in slots 0 to 2, equipping
    // 7 in slot 2 gives 9, 8, 7. If the target is empty, the old slot becomes empty.
    if (const int previous = SlotOf(id, range); previous != NoSlot) SetSlot(previous, IdAt(slot));
    SetSlot(slot, id);
    return true;
}

bool PresetEditor::Unequip(int slot) {
    if (IdAt(slot) == Empty) return false;
    SetSlot(slot, Empty);
    return true;
}

bool PresetEditor::Apply() {
    bool changed = false;
    // Without edits, IdAt returns what the store has.
    for (const auto& [key, id] : std::exchange(edits_, {})) {
        const auto [set, slot] = key;
        // Skips an edit that was reverted, such as an item taken out and put back, so that it
        // doesn't count as a change.
        if (IdAt(set, slot) == id) continue;
        PresetFieldsOf(kind_).edit(set, slot, id);
        changed = true;
    }
    saved_ |= changed;
    return changed;
}
