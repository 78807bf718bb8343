#pragma once

#include <map>
#include <utility>

// Edits the six sets of armor, skills or pets. It remembers only changes that aren't applied yet, and reads
// all other slots from the store. So it never writes back what was dismantled or changed elsewhere.
class PresetEditor {
public:
    enum class Kind { Armor, Skills, Pets };
    static constexpr int SetCount = 6, Empty = -1, NoSlot = -1, NoSet = -1;

    // The slots for one kind of item. The same id is never in two of them.
    struct Range {
        int first, last;
    };
    static constexpr Range ActiveSkills{0, 3}, PassiveSkills{4, 5}, Pets{0, 2};
    static constexpr Range OneSlot(int slot) { return {slot, slot}; }  // The slot for a part of armor.

    explicit PresetEditor(Kind kind) : kind_(kind) {}

    void Open();  // Shows the set in use if that has changed since the last call.
    // Shows another set. With armor and pets, the hero uses it from then on; with skills, he doesn't.
    void ShowSet(int set);
    int ShownSet() const;
    void Close();  // Applies changes, and shows a message if anything was saved since Open.

    int IdAt(int slot) const { return IdAt(ShownSet(), slot); }
    int SlotOf(int id, Range range) const;
    bool IsInAnySet(int id, Range range) const;

    // The next three functions change the shown set, but not yet the store. The caller makes sure that the
    // player owns the item.

    // Returns the slot, or NoSlot if none is free or the item is already equipped.
    int EquipInFreeSlot(int id, Range range);
    // If the item is in another slot already, that slot gets the item that it replaces. Returns false if
    // nothing changes.
    bool Equip(int id, int slot, Range range);
    bool Unequip(int slot);  // Returns false if the slot is empty.

    bool Apply();  // Writes all changes into the store. Returns false if there are none.

private:
    int IdAt(int set, int slot) const;
    void SetSlot(int slot, int id) { edits_[{ShownSet(), slot}] = id; }

    Kind kind_;
    int shownSet_ = 0;
    int setInUse_ = NoSet;                      // At the last call of Open.
    std::map<std::pair<int, int>, int> edits_;  // Ids by set and slot.
    bool saved_ = false;
};
