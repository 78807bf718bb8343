/*
 * Shows the first entries of a ranking on a fixed number of places and reports a tap with the
 * entry behind it. Show keeps its own copy of the entries, because taps come later.
 */
#include "ui/plan/podium.h"

#include "assets/looks/avatar.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Podium)

void Podium::Bind(Binder& bind) {
    // Paths count from zero, so "place0" belongs to the first winner and shows the first entry.
    for (int index = 0; Winner & winner : winners_) {
        const std::string path = "place" + std::to_string(index++);
        bind.Part(path, winner.object);
        bind.Part(path + "/figure", winner.figure);
        bind.Part(path + "/nameText", winner.name);
        bind.Part(path + "/points", winner.points);
    }
    bind.On("TapPlace", this, &Podium::OnTap);
}

void Podium::Show(const std::vector<RankEntry>& entries) {
    entries_ = entries;
    for (size_t i = 0; i < winners_.size(); ++i) {
        const Winner& winner = winners_[i];
        winner.object->SetActive(i < entries.size());
        // With two entries, the places from index 2 on are hidden and keep their old contents.
        if (i >= entries.size()) continue;
        winner.figure->Show({.outfit = entries[i].outfit, .weapon = entries[i].weapon});
        winner.name->SetText(entries[i].player.name);
        winner.points->SetText(entries[i].points);
    }
}

void Podium::OnTap(int index) {
    if (onTap) onTap(entries_.at(size_t(index)));
}
