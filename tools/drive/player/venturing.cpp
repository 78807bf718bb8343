#include <string>

#include "battle/battle_manager.h"
#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that lead away from the stages: dungeons, and the trials with what they give.

namespace {

constexpr float LongestBattle = 300;  // seconds, with the levels that follow a won one

bool OnTheStages() {
    return BattleManager::Type() == eBattleType::Stage;
}

// Fights level after level for as long as the next one is offered. True when one was won.
bool Fight(Hands& hands, const std::string& enter) {
    hands.WaitUntil([] { return !BattleManager::Changing(); }, 10);
    if (!hands.Tap(enter)) return false;
    hands.Tap("BattlePresets/sheet/buttons/confirmButton");
    if (!hands.WaitUntil([] { return !OnTheStages(); }, 3)) return false;
    bool won = false;
    hands.WaitUntil(
        [&] {
            won |= Hands::Sees("rewardWindow") || Hands::Sees("awakeningWindow");
            hands.Tap("nextLevelOffer/next");
            return OnTheStages() && Hands::Sees("openMenu");  // its buttons come back under the fade
        },
        LongestBattle);
    return won;
}

bool TryTrial(Hands& hands, const std::string& list) {
    std::string enter;
    hands.Browse(list, [&](const std::string& row) {
        if (Hands::Sees(row + "/enter")) enter = row + "/enter";
        return enter.empty();
    });
    return !enter.empty() && Fight(hands, enter);
}

bool PaintMask(Hands& hands) {
    bool painted = false;
    while (hands.TapAndAgree("masks/detail/buttons/paintButton") ||
           hands.TapAndAgree("masks/detail/buttons/putOn")) {
        hands.Wait(2);
        painted = true;
    }
    return painted;
}

}  // namespace

// What is left of the tickets after a lost level goes into sweeps.
bool Habits::EnterDungeons(Hands& hands) {
    if (FollowChallenges(hands)) return true;
    for (const char* tab : {"BattleMenu/rail/tabMasks", "BattleMenu/rail/tabBolts", "BattleMenu/rail/tabPets",
                            "BattleMenu/rail/tabStones", "BattleMenu/rail/tabGold"}) {
        if (!Hands::SeesDot(tab) || !hands.Tap(tab)) continue;
        const bool won = Fight(hands, "dungeon/detail/buttons/enter");
        hands.BackToGame();
        const bool swept = Hands::SeesDot("openBattleMenu") && hands.Tap("openBattleMenu") &&
                           Hands::SeesDot(tab) && hands.Tap(tab) &&
                           hands.TapAndAgree("dungeon/detail/buttons/sweep");
        return won || swept;
    }
    return false;
}

bool Habits::Awaken(Hands& hands) {
    bool grown =
        Hands::SeesDot("Growth/rail/tabMasks") && hands.Tap("Growth/rail/tabMasks") && PaintMask(hands);
    if (Hands::SeesDot("Growth/rail/tabRobots") && hands.Tap("Growth/rail/tabRobots")) {
        grown |= hands.TapAndAgree("Growth/stage/workshop/foot/collect");
        while (hands.TapAndAgree("robots/detail/buttons/enhance")) grown = true;
        if (Hands::SeesDot("robots/views/tabMine") && hands.Tap("robots/views/tabMine"))
            grown |= hands.TapAndAgree("mine/buttons/upgradeButton");
        hands.Tap("robots/views/tabLab");
        if (TryTrial(hands, "Growth/sheet/robots/lab")) return true;
    }
    const bool slotWaits = Hands::SeesDot("Growth/rail/tabAwakening");
    if (!hands.Tap("Growth/rail/tabAwakening")) return grown;
    grown |= slotWaits && hands.TapAndAgree("awakening/reroll/pane/buttons/rerollButton");
    return TryTrial(hands, "Growth/sheet/awakening/trials") || grown;
}
