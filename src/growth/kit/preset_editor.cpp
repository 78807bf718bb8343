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
    void (*edit)(int set, int place, int id);
    int SetChoice::* worn;  // null: showing a set doesn't put it to use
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
    if (std::exchange(saved_, false)) Toast::Say("msg_saved");
}

int PresetEditor::At(int set, int place) const {
    if (const auto edit = edits_.find({set, place}); edit != edits_.end()) return edit->second;
    const std::span<const int> ids = StoredOf(kind_).set(set);
    return place >= 0 && place < std::ssize(ids) ? ids[place] : Empty;
}

int PresetEditor::PlaceOf(int id, Range range) const {
    for (int place = range.first; place <= range.last; ++place)
        if (At(place) == id) return place;
    return Nowhere;
}

bool PresetEditor::InAnySet(int id, Range range) const {
    for (int set = 0; set < Sets; ++set)
        for (int place = range.first; place <= range.last; ++place)
            if (At(set, place) == id) return true;
    return false;
}

int PresetEditor::Offer(int id, Range range) {
    const int place = PlaceOf(id, range) == Nowhere ? PlaceOf(Empty, range) : Nowhere;
    if (place != Nowhere) Set(place, id);
    return place;
}

bool PresetEditor::Put(int id, int place, Range range) {
    if (place < range.first || place > range.last || At(place) == id) return false;
    if (const int from = PlaceOf(id, range); from != Nowhere) Set(from, At(place));
    Set(place, id);
    return true;
}

bool PresetEditor::Release(int place) {
    if (At(place) == Empty) return false;
    Set(place, Empty);
    return true;
}

bool PresetEditor::Apply() {
    bool differed = false;
    for (const auto& [where, id] : std::exchange(edits_, {})) {
        if (At(where.first, where.second) == id) continue;
        StoredOf(kind_).edit(where.first, where.second, id);
        differed = true;
    }
    saved_ |= differed;
    return differed;
}
