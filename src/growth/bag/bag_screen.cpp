#include "growth/bag/bag_screen.h"

#include "assets/looks/avatar.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/armor_places.h"
#include "store/families/conditions.h"

REGISTER_COMPONENT(BagScreen)

namespace {

constexpr Vec2 HeroAmongPlaces{220, 260};

}  // namespace

void BagScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    heroSize_ = avatar->object->Rectangle().size;
    BindPanels(bind, {&weapons_, &armor_, &items_});
    ArmorPlaces::DefineAmount(*amounts);
}

void BagScreen::TabEntered() {
    PanelScreen::TabEntered();
    avatar->object->SetSize(Shows(armor_) ? HeroAmongPlaces : heroSize_);
}

void BagScreen::Closed() {
    PanelScreen::Closed();
    DataHandler::CheckAchievement(int(eContent::Equipment));
}

// The battle behind the bag still drops boxes.
void BagScreen::EverySecond() {
    if (IsPresent() && Shows(items_)) Refresh();
}
