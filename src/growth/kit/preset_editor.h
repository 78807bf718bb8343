#pragma once

#include <map>
#include <utility>

// Edits the six sets of armour, skills or pets. Its working copy holds only the places that were changed and
// not yet applied; all others are read from the store, so what was dismantled or switched elsewhere is never
// written back.
class PresetEditor {
public:
    enum class Kind { Armor, Skills, Pets };
    static constexpr int Sets = 6, Empty = -1, Nowhere = -1;

    // The places that hold one kind of thing. An id stands in one of them at most.
    struct Range {
        int first, last;
    };
    static constexpr Range ActiveSkills{0, 3}, PassiveSkills{4, 5}, Team{0, 2};
    static constexpr Range Only(int place) { return {place, place}; }  // a part of the armour

    explicit PresetEditor(Kind kind) : kind_(kind) {}

    void Open();  // shows the set in use
    // Armour and pets are worn as they are shown; another set of skills is only looked at.
    void Show(int set);
    int Shown() const;
    void Close();  // applies, and tells the player if anything was saved since it opened

    int At(int place) const { return At(Shown(), place); }
    int PlaceOf(int id, Range range) const;  // in the shown set
    bool InAnySet(int id, Range range) const;

    // Each changes the working copy of the shown set, and tells whether it did. The caller knows what is
    // owned.
    int Offer(int id, Range range);            // into the first free place, which it answers, else Nowhere
    bool Put(int id, int place, Range range);  // from another place it moves, or swaps with what is there
    bool Release(int place);

    bool Apply();  // into the store; false when nothing differed

private:
    int At(int set, int place) const;
    void Set(int place, int id) { edits_[{Shown(), place}] = id; }

    Kind kind_;
    int looksAt_ = 0;
    std::map<std::pair<int, int>, int> edits_;  // set and place -> id
    bool saved_ = false;
};
