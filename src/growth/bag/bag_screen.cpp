#include "growth/bag/bag_screen.h"

#include "assets/looks/avatar.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/armor_slots.h"
#include "store/families/conditions.h"

REGISTER_COMPONENT(BagScreen)

namespace {

constexpr Vec2 HeroSizeBetweenSlots{220, 260};

}  // namespace

void BagScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    fullHeroSize_ = avatar->object->GetPlacement().size;
    BindPanels(bind, {&weapons_, &armor_, &items_});
    ArmorSlots::AddAmount(*amounts);
}

void BagScreen::TabEntered() {
    TabPanelScreen::TabEntered();
    avatar->object->SetSize(IsShown(armor_) ? HeroSizeBetweenSlots : fullHeroSize_);
}

void BagScreen::Closed() {
    TabPanelScreen::Closed();
    DataHandler::CheckAchievement(int(eContent::Equipment));
}

// Redraws the tab for boxes, since the battle goes on behind the bag and drops some.
void BagScreen::EverySecond() {
    if (IsPresent() && IsShown(items_)) Refresh();
}
