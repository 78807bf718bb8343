#include "tools/drive/player/guided_player.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/scene/object.h"
#include "liveops/guide/guide_pointer.h"
#include "store/derived/stat_totals.h"
#include "store/families/arena.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/tower.h"
#include "ui/screens/router.h"
#include "ui/screens/views.h"

using DataHandler::PlayData;
using Mood = Diary::Mood;

namespace {

constexpr float LookInterval = 1;   // Seconds between two looks at the screen.
constexpr double RetryDelay = 30;   // Seconds after a defeat until the player tries the next stage.
constexpr double BarInterval = 20;  // Seconds between two visits to the screen to which the bar leads.
constexpr double StuckAfter = 180;  // Seconds without progress.
constexpr int MaxTouches = 60;      // In one visit to a screen.

constexpr const char* Shortcuts[] = {"growth", "weapons", "skills", "pets"};

// The buttons on which the eye falls first.
constexpr const char* MainButtons[] = {"BattlePresets/sheet/buttons/confirmButton",
                                       "Enhance/sheet/gold/content/cell0/buyButton",
                                       "Enhance/sheet/gold/content/cell1/buyButton",
                                       "weapons/detail/buttons/equip",
                                       "weapons/detail/buttons/enhance",
                                       "collection/detail/buttons/awaken",
                                       "collection/detail/buttons/enhance",
                                       "Summon/result/skipButton",
                                       "Summon/stage/foot/claim",
                                       "draws/paid/draw1",
                                       "SupplyOffer/sheet/cards/card0"};

// What ends a battle outside the stages, and the first of the cards that Horde Night offers.
constexpr const char* BattleButtons[] = {"ArenaResult/ok", "Arcade/result/ok", "CardTable/sheet/cards/card0",
                                         "NightReport/sheet/reward/send"};

bool OnTheStages() {
    return Router::currentBattle() == eBattleType::Stage;
}

}  // namespace

void GuidedPlayer::LookAround() {
    hands_.Wait(LookInterval);
    CheckProgress();
    if (!OnTheStages()) {
        for (const char* button : BattleButtons) hands_.Tap(button);
        return;
    }
    activity_ = "follows the guide";
    hands_.Tap("unlockSheet/banner/ok");
    if (Hands::Sees("missions/bar/step/done")) {
        if (hands_.Tap("missions/bar")) diary_.Write(Mood::Good, "claims the reward for: " + goal_);
        hands_.ReturnToGame();
    } else if (PlayData->stageRepeat && diary_.Now() > diary_.LastDefeat().second + RetryDelay) {
        hands_.Tap("repeatStage");
    } else if (TapShortcut() || TapGuideTarget()) {
        UseScreen();
    } else if (diary_.Now() > lastBarTap_ + BarInterval && hands_.Tap("missions/bar")) {
        UseScreen();
        lastBarTap_ = diary_.Now();
    }
    activity_ = Fighting;
}

bool GuidedPlayer::TapShortcut() {
    const std::string shortcut = Shortcuts[shortcut_ % std::size(Shortcuts)];
    if (!Hands::Sees("Defeat/window")) return false;
    ++shortcut_;
    return hands_.Tap("defeatShortcuts/" + shortcut);
}

bool GuidedPlayer::TapGuideTarget() {
    const Object* target = GuidePointer::Current()->Target();
    const std::string path = target ? target->Path() : std::string();
    if (!target || !hands_.TapAndConfirm(path)) return false;
    diary_.Write(Mood::Plain, "follows the hand: " + path);
    return true;
}

void GuidedPlayer::UseScreen() {
    const auto pressMainButton = [this] {
        return std::ranges::any_of(MainButtons,
                                   [this](const char* button) { return hands_.Hold(button, 1); });
    };
    for (int touches = 0; touches < MaxTouches && OnTheStages() && Views::TopCode() != 0; ++touches) {
        hands_.Wait(LookInterval);
        if (!TapGuideTarget() && !pressMainButton()) break;
    }
    if (OnTheStages()) hands_.ReturnToGame();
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
