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

template <auto sets>
std::span<const int> SetOf(int set) {
    return ((*PlayData).*sets).at(size_t(set));
}

struct Stored {
    std::span<const int> (*set)(int set);
    int cPlayData::* inUse;
    void (*edit)(int set, int slot, int id);
    int SetChoice::* worn;  // Null if the hero doesn't use a set as soon as it is shown.
};

const Stored& StoredOf(PresetEditor::Kind kind) {
    using namespace DataHandler;
    static constexpr Stored kinds[] = {
        {SetOf<&cPlayData::armorPresets>, &cPlayData::useArmorPreset, EditArmorPreset, &SetChoice::armor},
        {SetOf<&cPlayData::skillPresets>, &cPlayData::usePreset, EditSkillPreset, nullptr},
        {SetOf<&cPlayData::petPresets>, &cPlayData::usePetPreset, EditPetPreset, &SetChoice::pets},
    };
    return kinds[size_t(kind)];
}

}  // namespace

void PresetEditor::Open() {
    looksAt_ = (*PlayData).*StoredOf(kind_).inUse;
}

int PresetEditor::Shown() const {
    const Stored& stored = StoredOf(kind_);
    return stored.worn ? (*PlayData).*stored.inUse : looksAt_;
}

void PresetEditor::Show(int set) {
    if (set < 0 || set >= Sets || set == Shown()) return;
    looksAt_ = set;
    const Stored& stored = StoredOf(kind_);
    if (!stored.worn) return;
    Apply();
    DataHandler::PickSet(stored.worn, set);
    saved_ = true;
}

void PresetEditor::Close() {
    Apply();
    if (!saved_) return;
    saved_ = false;
    Toast::Say("msg_saved");
}

int PresetEditor::At(int set, int slot) const {
    if (const auto edit = edits_.find({set, slot}); edit != edits_.end()) return edit->second;
    const std::span<const int> ids = StoredOf(kind_).set(set);
    return slot >= 0 && slot < std::ssize(ids) ? ids[slot] : Empty;
}

int PresetEditor::PlaceOf(int id, Range range) const {
    for (int slot = range.first; slot <= range.last; ++slot)
        if (At(slot) == id) return slot;
    return Nowhere;
}

bool PresetEditor::InAnySet(int id, Range range) const {
    for (int set = 0; set < Sets; ++set)
        for (int slot = range.first; slot <= range.last; ++slot)
            if (At(set, slot) == id) return true;
    return false;
}

int PresetEditor::Offer(int id, Range range) {
    const int slot = PlaceOf(id, range) == Nowhere ? PlaceOf(Empty, range) : Nowhere;
    if (slot != Nowhere) Set(slot, id);
    return slot;
}

bool PresetEditor::Put(int id, int slot, Range range) {
    if (slot < range.first || slot > range.last || At(slot) == id) return false;
    if (const int previous = PlaceOf(id, range); previous != Nowhere) Set(previous, At(slot));
    Set(slot, id);
    return true;
}

bool PresetEditor::Release(int slot) {
    if (At(slot) == Empty) return false;
    Set(slot, Empty);
    return true;
}

bool PresetEditor::Apply() {
    bool changed = false;
    for (const auto& [key, id] : std::exchange(edits_, {})) {
        const auto [set, slot] = key;
        if (At(set, slot) == id) continue;
        StoredOf(kind_).edit(set, slot, id);
        changed = true;
    }
    saved_ |= changed;
    return changed;
}
