#include "growth/bag/bag_screen.h"

#include <utility>

#include "assets/looks/avatar.h"
#include "data/store/conditions.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/armor_places.h"

REGISTER_COMPONENT(BagScreen)

namespace {

constexpr Vec2 HeroAmongPlaces{220, 260};

}  // namespace

void BagScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    heroSize_ = avatar->object->Rectangle().size;
    for (TabPanel* panel : panels_) panel->Bind(bind);
    ArmorPlaces::DefineAmount(*amounts);
}

void BagScreen::Opened(const Opening& opening) {
    jump_ = opening.jump;
    PlanScreen::Opened(opening);
}

void BagScreen::TabEntered() {
    if (shown_) shown_->Leave();
    shown_ = panels_.at(static_cast<size_t>(Tab()));
    avatar->object->SetSize(shown_ == &armor_ ? HeroAmongPlaces : heroSize_);
    shown_->Enter(std::exchange(jump_, eMoveType::None));
}

void BagScreen::Closed() {
    std::exchange(shown_, nullptr)->Leave();
    for (TabPanel* panel : panels_) panel->ScreenClosed();
    DataHandler::CheckAchievement(static_cast<int>(eContent::Equipment));
}

// The fight behind the bag goes on dropping boxes.
void BagScreen::EverySecond() {
    if (IsPresent() && shown_ == &items_) Refresh();
}
