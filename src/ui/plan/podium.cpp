#include "ui/plan/podium.h"

#include "assets/looks/avatar.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Podium)

void Podium::Bind(Binder& bind) {
    for (int n = 0; Place & place : places_) {
        const std::string path = "place" + std::to_string(n++);
        bind.Part(path, place.object);
        bind.Part(path + "/figure", place.figure);
        bind.Part(path + "/nameText", place.name);
        bind.Part(path + "/points", place.points);
    }
    bind.On("TapPlace", this, &Podium::Tapped);
}

void Podium::Show(const std::vector<RankEntry>& best) {
    best_ = best;
    for (size_t n = 0; n < places_.size(); ++n) {
        const Place& place = places_[n];
        place.object->SetActive(n < best.size());
        if (n >= best.size()) continue;
        place.figure->Show({.outfit = best[n].outfit, .weapon = best[n].weapon});
        place.name->SetText(best[n].who.name);
        place.points->SetText(best[n].points);
    }
}

void Podium::Tapped(int place) {
    if (onTap) onTap(best_.at(size_t(place)));
}
