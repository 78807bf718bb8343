#include "ui/plan/podium.h"

#include "assets/looks/avatar.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Podium)

void Podium::Bind(Binder& bind) {
    for (int index = 0; Place & winner : places_) {
        const std::string path = "place" + std::to_string(index++);
        bind.Part(path, winner.object);
        bind.Part(path + "/figure", winner.figure);
        bind.Part(path + "/nameText", winner.name);
        bind.Part(path + "/points", winner.points);
    }
    bind.On("TapPlace", this, &Podium::Tapped);
}

void Podium::Show(const std::vector<RankEntry>& entries) {
    best_ = entries;
    for (size_t i = 0; i < places_.size(); ++i) {
        const Place& winner = places_[i];
        winner.object->SetActive(i < entries.size());
        if (i >= entries.size()) continue;
        winner.figure->Show({.outfit = entries[i].outfit, .weapon = entries[i].weapon});
        winner.name->SetText(entries[i].who.name);
        winner.points->SetText(entries[i].points);
    }
}

void Podium::Tapped(int index) {
    if (onTap) onTap(best_.at(size_t(index)));
}
