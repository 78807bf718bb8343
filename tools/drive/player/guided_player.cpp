#include "tools/drive/player/guided_player.h"

#include <fmt/format.h>

#include <vector>

#include "engine/scene/world.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"
#include "liveops/guide/guide_pointer.h"
#include "store/derived/stat_totals.h"
#include "store/families/arena.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/tower.h"
#include "tools/drive/sight.h"
#include "ui/screens/router.h"
#include "ui/screens/views.h"

using Mood = Diary::Mood;

namespace {

constexpr float Glance = 1;     // seconds between two looks at the main layer
constexpr float DotPause = 60;  // before he follows the same one again
constexpr double StuckAfter = 180;
constexpr int MostTouches = 60;  // of a visit
constexpr int MostOfOne = 10;    // of the same yellow button, in a row

// Collects the buttons that can be tapped and that show the picture, such as a red dot, at any depth below.
void Collect(Object* object, const std::string& picture, std::vector<std::string>& buttons) {
    if (!object->IsActiveSelf()) return;
    if (const Image* image = object->Get<Image>();
        image && image->GetSprite() && image->GetSprite()->name == picture)
        if (const Component* taker = FindTouchedWidget(object); taker && dynamic_cast<const Button*>(taker))
            if (const std::string path = taker->object->Path();
                Hands::Offered(path) && Obstacle(taker->object).empty())
                buttons.push_back(path);
    for (int n = 0; n < object->ChildCount(); ++n) Collect(object->Child(n), picture, buttons);
}

std::vector<std::string> ButtonsWith(const std::string& picture) {
    std::vector<std::string> buttons;
    for (Object* root : {World::PersistentRoot(), World::SceneRoot()}) Collect(root, picture, buttons);
    return buttons;
}

// Returns his power without the boost that ends by itself.
BigInt LastingPower() {
    const StatTotals& totals = StatTotals::Instance;
    return DataHandler::CalcBattlePower(totals.AttackWithoutBoost(), totals.Health());
}

bool OnTheStages() {
    return Router::currentBattle() == eBattleType::Stage;
}

}  // namespace

void GuidedPlayer::LookAround() {
    hands_.Wait(Glance);
    Watch();
    if (!OnTheStages()) {
        if (!TapYellow()) TakeCard();
        return;
    }
    doing_ = "follows the guide";
    if (TapHand() || Views::TopCode() > Views::CoveredCode) {
        Obey();
    } else if (Hands::Sees("missions/bar/step/done")) {
        if (hands_.Tap("missions/bar")) diary_.Write(Mood::Good, "claims for: " + goal_);
        Obey();
    } else if (TapYellow() || (Hands::Sees("missions/bar/step/go") && hands_.Tap("missions/bar"))) {
        Obey();
    } else if (FollowDot()) {
        Obey();
    }
    doing_ = Fighting;
}

void GuidedPlayer::Obey() {
    yellowTaps_ = 0;
    for (int touches = 0; touches < MostTouches && OnTheStages() && Views::TopCode() != 0; ++touches) {
        hands_.Wait(Glance);
        if (!TapHand() && !TapYellow() && !FollowDot()) break;
    }
    if (OnTheStages()) hands_.BackToGame();
}

bool GuidedPlayer::Tap(const char* lure, const std::string& button) {
    const BigInt before = LastingPower();
    if (!hands_.Tap(button)) return false;
    diary_.Write(Mood::Plain, fmt::format("follows {}: {}", lure, button));
    if (LastingPower() < before) diary_.Write(Mood::Trouble, "is weakened by " + button);
    return true;
}

// In a night the game waits until one is chosen, and recommends none.
void GuidedPlayer::TakeCard() {
    const std::string first = "CardTable/sheet/cards/card0";
    if (Hands::Sees(first + "/front") && Tap("the cards", first)) advanced_ = diary_.Now();
}

bool GuidedPlayer::TapHand() {
    const Object* target = GuidePointer::Current()->Target();
    return target && Tap("the hand", target->Path());
}

bool GuidedPlayer::TapYellow() {
    const std::vector<std::string> yellow = ButtonsWith("buttonYellow");
    if (yellow.size() != 1) return false;
    if (yellow_ != yellow.front()) yellowTaps_ = 0;
    yellow_ = yellow.front();
    return ++yellowTaps_ <= MostOfOne && Tap("yellow", yellow.front());
}

bool GuidedPlayer::FollowDot() {
    for (const std::string& button : ButtonsWith("badge")) {
        const auto last = dots_.find(button);
        if (last != dots_.end() && diary_.Now() < last->second + DotPause) continue;
        dots_[button] = diary_.Now();
        if (Tap("a dot", button)) return true;
    }
    return false;
}

// What he has reached; a stage that is won once more and a boost that runs out don't count.
std::array<BigInt, 7> GuidedPlayer::Reached() {
    strongest_ = std::max(strongest_, StatTotals::Instance.BattlePower());
    return {DataHandler::PlayerTotalRecord->missionLv,
            DataHandler::PlayData->clearStage,
            DataHandler::PlayData->playerLv,
            Diary::DungeonLevels(),
            DataHandler::tower.state->clearFloor,
            DataHandler::arena.state->totalTry,
            strongest_};
}

void GuidedPlayer::Watch() {
    if (const std::string goal = Hands::Reads("missions/bar/step/goal"); !goal.empty()) goal_ = goal;
    if (auto now = Reached(); now != reached_) {
        if (stuck_)
            diary_.Write(Mood::Plain, fmt::format("gets on after {:.0f} seconds", diary_.Now() - advanced_));
        reached_ = std::move(now);
        advanced_ = diary_.Now();
        stuck_ = false;
    } else if (!stuck_ && diary_.Now() > advanced_ + StuckAfter) {
        stuck_ = true;
        diary_.Write(Mood::Trouble, "is stuck with: " + goal_);
    }
}
