/*
 * Plays by what the game's guide shows and notes in a diary how far that leads. LookAround makes
 * one look at the screen: it measures progress, leaves side battles to TapBattleButtons, and on
 * the stages takes the first move that applies, from claiming a finished step down to tapping the
 * bar. Where a shortcut, the hand or the bar was tapped, UseScreen works through what has opened
 * and closes it.
 */
#include "tools/drive/player/guided_player.h"

#include <fmt/format.h>

#include "engine/scene/object.h"
#include "liveops/guide/guide_pointer.h"
#include "store/derived/stat_totals.h"
#include "store/families/arena.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/tower.h"
#include "tools/drive/player/habits.h"
#include "ui/screens/router.h"
#include "ui/screens/views.h"

using DataHandler::PlayData;
using Mood = Diary::Mood;

namespace {

constexpr float LookInterval = 1;   // Seconds between two looks at the screen.
constexpr double RetryDelay = 40;   // Seconds after a defeat until the player tries the next stage.
constexpr double BarInterval = 60;  // Seconds between two visits to the screen to which the bar leads.
constexpr double StuckAfter = 180;  // Seconds without progress.
constexpr int MaxTouches = 60;      // In one visit to a screen.

constexpr const char* Shortcuts[] = {"growth", "weapons", "growth", "skills", "growth", "pets"};

bool OnTheStages() {
    return Router::currentBattle() == eBattleType::Stage;
}

}  // namespace

void GuidedPlayer::LookAround() {
    hands_.Wait(LookInterval);
    // Comes before the check for side battles, so that progress made in them counts too.
    CheckProgress();
    if (!OnTheStages()) return TapBattleButtons();
    activity_ = "follows the guide";
    hands_.Tap("unlockSheet/banner/ok");
    // The defeat window stays open, because TapShortcut works only while it is seen.
    if (Views::TopCode() > Views::CoveredCode && !Hands::Sees("Defeat/window")) hands_.ReturnToGame();
    if (Hands::Sees("missions/bar/step/done")) {
        if (hands_.Tap("missions/bar")) diary_.Write(Mood::Good, "claims the reward for: " + goal_);
        hands_.ReturnToGame();
    } else if (PlayData->stageRepeat && diary_.Now() > diary_.LastDefeat().second + RetryDelay) {
        hands_.Tap("repeatStage");
    } else if (TapShortcut() || TapGuideTarget()) {
        UseScreen();
    } else if (diary_.Now() > lastBarTap_ + BarInterval && hands_.Tap("missions/bar")) {
        UseScreen();
        // Set after UseScreen, so the 60 seconds run from the end of the visit.
        lastBarTap_ = diary_.Now();
    }
    activity_ = Fighting;
}

bool GuidedPlayer::TapShortcut() {
    const std::string shortcut = Shortcuts[shortcut_ % std::size(Shortcuts)];
    if (!Hands::Sees("Defeat/window")) return false;
    // Counts before the tap, so a shortcut that can't be tapped is passed over at the next look.
    // At 7, for example, 7 % 6 picks entry 1, "weapons".
    ++shortcut_;
    if (!hands_.Tap("defeatShortcuts/" + shortcut)) return false;
    diary_.Write(Mood::Plain, "takes the shortcut to " + shortcut);
    return true;
}

bool GuidedPlayer::TapGuideTarget() {
    const Object* target = GuidePointer::Current()->Target();
    const std::string path = target ? target->Path() : std::string();
    if (!target || !hands_.TapAndConfirm(path)) return false;
    diary_.Write(Mood::Plain, "follows the hand: " + path);
    return true;
}

void GuidedPlayer::UseScreen() {
    // The limit ends the visit even if the hand keeps pointing at something that can be tapped.
    for (int touches = 0; touches < MaxTouches && OnTheStages() && Views::TopCode() != 0; ++touches) {
        hands_.Wait(LookInterval);
        if (!TapGuideTarget() && !hands_.Tap("BattlePresets/sheet/buttons/confirmButton")) break;
    }
    if (!OnTheStages()) return;
    // Needs its own line: the loop below stops at the first habit for a screen, and for the pets
    // that is ManagePets.
    if (Hands::Sees("Pets/sheet/expeditions")) Habits::SendPetsOut(hands_);
    // Without "open", the button's name is that of its screen: "openPets" looks for "Pets". Of
    // several habits with one button, only the first in the table is performed.
    for (const Habit& habit : AllHabits())
        if (const std::string button = habit.button; Hands::Sees(button.substr(std::string("open").size()))) {
            if (habit.perform(hands_)) diary_.Write(Mood::Good, habit.activity);
            break;
        }
    hands_.ReturnToGame();
}

// Returns the numbers by which progress is measured. Each only ever grows. Training has one of its own
// because the power includes neither defense nor critical hits.
std::array<BigInt, 8> GuidedPlayer::Reached() {
    const StatTotals& totals = StatTotals::Instance;
    const BigInt power = DataHandler::CalcBattlePower(totals.AttackWithoutBoost(), totals.Health());
    // Keeps a drop in power from looking like progress. After 500, a fall to 400 and a rise to 450
    // change nothing, but 501 counts.
    highestPower_ = std::max(highestPower_, power);
    return {DataHandler::PlayerTotalRecord->missionLv,
            DataHandler::PlayData->clearStage,
            DataHandler::PlayData->playerLv,
            Diary::TotalDungeonLevels(),
            DataHandler::tower.state->clearFloor,
            DataHandler::arena.state->totalTry,
            DataHandler::GetAchievementValue({eContentType::None, eCondition::EnhanceGoldAll, 0, 0}),
            highestPower_};
}

void GuidedPlayer::CheckProgress() {
    if (const std::string goal = Hands::TextAt("missions/bar/step/goal"); !goal.empty()) goal_ = goal;
    if (auto now = Reached(); now != reached_) {
        // Has to be written before lastProgress_ is renewed. The time includes the 180 seconds
        // before he counted as stuck: progress at 1000 and again at 1300 gives 300.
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
