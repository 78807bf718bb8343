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

constexpr float LookInterval = 1;   // Seconds between two looks at the screen.
constexpr float DotInterval = 60;   // Seconds before the player follows the same dot again.
constexpr double StuckAfter = 180;  // Seconds without progress.
constexpr int MaxTouches = 60;      // In one visit to a screen.
constexpr int MaxYellowTaps = 10;   // On the same yellow button, in a row.

// Collects the paths of all buttons below the object that can be tapped and show the sprite, such as a red
// dot.
void Collect(Object* object, const std::string& picture, std::vector<std::string>& buttons) {
    if (!object->IsActiveSelf()) return;
    if (const Image* image = object->Get<Image>();
        image && image->GetSprite() && image->GetSprite()->name == picture)
        if (const Component* widget = FindTouchedWidget(object);
            widget && dynamic_cast<const Button*>(widget))
            if (const std::string path = widget->object->Path();
                Hands::IsEnabled(path) && Obstacle(widget->object).empty())
                buttons.push_back(path);
    for (int n = 0; n < object->ChildCount(); ++n) Collect(object->Child(n), picture, buttons);
}

std::vector<std::string> ButtonsWith(const std::string& picture) {
    std::vector<std::string> buttons;
    for (Object* root : {World::PersistentRoot(), World::SceneRoot()}) Collect(root, picture, buttons);
    return buttons;
}

// Returns the player's battle power without the boosts, which run out.
BigInt LastingPower() {
    const StatTotals& totals = StatTotals::Instance;
    return DataHandler::CalcBattlePower(totals.AttackWithoutBoost(), totals.Health());
}

bool OnTheStages() {
    return Router::currentBattle() == eBattleType::Stage;
}

}  // namespace

void GuidedPlayer::LookAround() {
    hands_.Wait(LookInterval);
    CheckProgress();
    if (!OnTheStages()) {
        if (!TapYellow()) TakeCard();
        return;
    }
    activity_ = "follows the guide";
    if (TapGuideTarget() || Views::TopCode() > Views::CoveredCode) {  // Higher codes are open views.
        FollowHints();
    } else if (Hands::Sees("missions/bar/step/done")) {
        if (hands_.Tap("missions/bar")) diary_.Write(Mood::Good, "claims the reward for: " + goal_);
        FollowHints();
    } else if (TapYellow() || (Hands::Sees("missions/bar/step/go") && hands_.Tap("missions/bar"))) {
        FollowHints();
    } else if (FollowDot()) {
        FollowHints();
    }
    activity_ = Fighting;
}

void GuidedPlayer::FollowHints() {
    yellowTaps_ = 0;
    for (int touches = 0; touches < MaxTouches && OnTheStages() && Views::TopCode() != 0; ++touches) {
        hands_.Wait(LookInterval);
        if (!TapGuideTarget() && !TapYellow() && !FollowDot()) break;
    }
    if (OnTheStages()) hands_.ReturnToGame();
}

bool GuidedPlayer::Tap(const char* reason, const std::string& button) {
    const BigInt before = LastingPower();
    if (!hands_.Tap(button)) return false;
    diary_.Write(Mood::Plain, fmt::format("follows {}: {}", reason, button));
    if (LastingPower() < before) diary_.Write(Mood::Trouble, "is weakened by " + button);
    return true;
}

// Takes the first of the cards that Horde Night offers: the game waits until one is chosen, and recommends
// none.
void GuidedPlayer::TakeCard() {
    const std::string first = "CardTable/sheet/cards/card0";
    if (Hands::Sees(first + "/front") && Tap("the cards", first)) lastProgress_ = diary_.Now();
}

bool GuidedPlayer::TapGuideTarget() {
    const Object* target = GuidePointer::Current()->Target();
    return target && Tap("the hand", target->Path());
}

bool GuidedPlayer::TapYellow() {
    const std::vector<std::string> yellow = ButtonsWith("buttonYellow");
    if (yellow.size() != 1) return false;
    if (yellow_ != yellow.front()) yellowTaps_ = 0;
    yellow_ = yellow.front();
    return ++yellowTaps_ <= MaxYellowTaps && Tap("the yellow button", yellow.front());
}

bool GuidedPlayer::FollowDot() {
    for (const std::string& button : ButtonsWith("badge")) {
        const auto last = dots_.find(button);
        if (last != dots_.end() && diary_.Now() < last->second + DotInterval) continue;
        dots_[button] = diary_.Now();
        if (Tap("a dot", button)) return true;
    }
    return false;
}

// Returns the numbers by which progress is measured. Each only ever grows.
std::array<BigInt, 7> GuidedPlayer::Reached() {
    highestPower_ = std::max(highestPower_, StatTotals::Instance.BattlePower());
    return {DataHandler::PlayerTotalRecord->missionLv,
            DataHandler::PlayData->clearStage,
            DataHandler::PlayData->playerLv,
            Diary::TotalDungeonLevels(),
            DataHandler::tower.state->clearFloor,
            DataHandler::arena.state->totalTry,
            highestPower_};
}

void GuidedPlayer::CheckProgress() {
    if (const std::string goal = Hands::TextAt("missions/bar/step/goal"); !goal.empty()) goal_ = goal;
    if (auto now = Reached(); now != reached_) {
        if (stuck_)
            diary_.Write(Mood::Plain, fmt::format("makes progress again after {:.0f} seconds",
                                                  diary_.Now() - lastProgress_));
        reached_ = std::move(now);
        lastProgress_ = diary_.Now();
        stuck_ = false;
    } else if (!stuck_ && diary_.Now() > lastProgress_ + StuckAfter) {
        stuck_ = true;
        diary_.Write(Mood::Trouble, "is stuck with: " + goal_);
    }
}
