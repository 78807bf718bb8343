#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "battle/battle_manager.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"
#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that lead away from the stages: expeditions, dungeons and trials, and what trials unlock.

using DataHandler::PlayData;

namespace {

constexpr float LongestBattle = 150;  // Seconds.
// A level is worth a try if the game suggests up to this many times the player's own power for it.
constexpr double Daring = 1.4;
constexpr int AbilityCount = 6;
constexpr const char* ClosedLockIcon = "-101";
constexpr const char* ExpeditionAreas = "Pets/sheet/expeditions/areas";

bool OnTheStages() {
    return BattleManager::Type() == eBattleType::Stage;
}

// Waits until the transition to a stage or battle has ended. Before that, the player can neither go to
// another stage nor begin another battle.
void WaitForField(Hands& hands) {
    hands.WaitUntil([] { return !BattleManager::IsChanging(); }, 10);
}

bool IsWorthATry(const std::string& suggestedPower) {
    return Hands::NumberAt(suggestedPower) <= Daring * StatTotals::Instance.BattlePower().ToDouble();
}

// Returns whether the level was won.
bool Fight(Hands& hands, const std::string& enter) {
    if (!Habits::BeginBattle(hands, enter)) return false;
    bool won = false;
    hands.WaitUntil(
        [&] {
            won |= Hands::Sees("rewardWindow") || Hands::Sees("awakeningWindow");
            // OnTheStages() is true a moment before the main screen's buttons return.
            return OnTheStages() && Hands::Sees("openMenu");
        },
        LongestBattle);
    return won;
}

// Sends the strongest pets to an area, or claims the reward of those that have returned from it. Returns
// false when they are too few or too weak for it.
bool SendParty(Hands& hands, const std::string& area) {
    constexpr int maxPets = 5;
    const std::string detail = "Pets/sheet/expeditions/detail/", setOff = detail + "buttons/setOff";
    int sent = 0;
    if (!hands.ScrollTo(ExpeditionAreas, area) || !hands.Tap(area)) return false;
    if (hands.Claim(detail + "buttons/claim")) return true;
    hands.BrowseList(detail + "pets", [&](const std::string& pet) {
        sent += !Hands::Sees(pet + "/away") && hands.Tap(pet);
        return sent < maxPets && !Hands::IsEnabled(setOff);
    });
    return hands.Tap(setOff);
}

bool TryTrial(Hands& hands, const std::string& list) {
    std::string enter;
    hands.BrowseList(list, [&](const std::string& row) {
        if (Hands::IsEnabled(row + "/enter") && IsWorthATry(row + "/note")) enter = row + "/enter";
        return !Hands::IsEnabled(row + "/enter");
    });
    return !enter.empty() && Fight(hands, enter);
}

// Paints masks and tries to put them on. Uses wrenches for a better chance while there are any.
bool PaintMask(Hands& hands) {
    const std::string buttons = "masks/detail/buttons/", wrench = "masks/paint/odds/wrench";
    const auto tryToPutOn = [&] {
        if (!Hands::Sees(buttons + "putOn")) return false;
        if (!Hands::Sees(wrench + "/on")) hands.Tap(wrench);
        return hands.TapAndConfirm(buttons + "putOn");
    };
    bool painted = false;
    while (hands.TapAndConfirm(buttons + "paintButton") || tryToPutOn()) painted = true;
    return painted;
}

// Locks the abilities that help in fights and are rare enough, and unlocks the others. Returns whether
// there are no others. `minRarityIcon` is the icon of the lowest rarity that is kept.
bool KeepAbilities(Hands& hands, const std::string& minRarityIcon) {
    static constexpr std::string_view useless[] = {"Gold found", "Experience gained", "Boxes found"};
    bool all = true;
    for (int n = 0; n < AbilityCount; ++n) {
        const std::string ability = fmt::format("awakening/reroll/pane/abilities/content/cell{}", n);
        const bool good = Hands::SpriteName(ability + "/icon") >= minRarityIcon &&
                          std::ranges::count(useless, Hands::TextAt(ability + "/nameText")) == 0;
        const bool kept = Hands::SpriteName(ability + "/lock") == ClosedLockIcon;
        if (good != kept) hands.Tap(ability);
        all &= good;
    }
    return all;
}

// Rolls until all abilities are good. With plenty of dice the player then rolls for better ones. Each locked
// ability makes the next roll more expensive.
bool RollAbilities(Hands& hands) {
    constexpr int maxRolls = 60, plentyOfDice = 4000;
    const char *good = "305", *better = "306";  // Icons of rarities.
    int rolls = 0;
    while (rolls < maxRolls) {
        if (KeepAbilities(hands, good) &&
            (Hands::NumberAt("Growth/head/amounts/dice") < plentyOfDice || KeepAbilities(hands, better)))
            break;
        if (!hands.TapAndConfirm("awakening/reroll/pane/buttons/rerollButton")) break;
        ++rolls;
    }
    return rolls > 0;
}

bool ImproveRobots(Hands& hands) {
    bool grown = hands.Claim("Growth/stage/workshop/foot/collect");
    while (hands.TapAndConfirm("robots/detail/buttons/enhance")) grown = true;
    if (hands.Tap("robots/views/tabMine"))
        while (hands.TapAndConfirm("mine/buttons/upgradeButton")) grown = true;
    hands.Tap("robots/views/tabLab");
    return grown;
}

// Goes to the first stage of the shown area that hasn't been won yet, beginning at `row` of the list.
bool GoToNewStage(Hands& hands, int row) {
    for (const std::string shelf = "Stages/sheet/shelf";; ++row) {
        const std::string cell = fmt::format("{}/content/cell{}", shelf, row);
        if (!hands.ScrollTo(shelf, cell)) return false;
        if (Hands::Sees(cell + "/done")) continue;
        hands.Tap(cell);
        WaitForField(hands);
        return hands.Tap("Stages/sheet/detail/buttons/goButton");
    }
}

}  // namespace

bool Habits::BeginBattle(Hands& hands, const std::string& button) {
    if (!hands.Tap(button)) return false;
    WaitForField(hands);
    hands.Tap("BattlePresets/sheet/buttons/confirmButton");
    return hands.WaitUntil([] { return !OnTheStages(); }, 5);
}

// The newest stage is the next one without a tick, in this area or the next. Rows count from 0, so the row
// after the current stage has the number of that stage.
bool Habits::ReturnToNewestStage(Hands& hands) {
    return hands.Tap("openStages") && (GoToNewStage(hands, PlayData->curStage % 100) ||
                                       (hands.Tap("Stages/stage/top/nextButton") && GoToNewStage(hands, 0)));
}

// Sends pets to the farthest area that they can reach, because it pays best. Pets that return are sent again.
bool Habits::SendPetsOut(Hands& hands) {
    constexpr int maxParties = 10;
    const auto sendOne = [&hands] {
        std::vector<std::string> areas;
        hands.BrowseList(ExpeditionAreas, [&](const std::string& area) {
            if (Hands::Sees(area + "/closed")) return false;
            areas.insert(areas.begin(), area);
            return true;
        });
        return std::ranges::any_of(areas, [&](const std::string& area) { return SendParty(hands, area); });
    };
    int parties = 0;
    if (hands.Tap("Pets/rail/tabExpeditions"))
        while (parties < maxParties && sendOne()) ++parties;
    return parties > 0;
}

// Fights in each dungeon until a level is lost or too hard, and then sweeps with the remaining tickets.
bool Habits::EnterDungeons(Hands& hands) {
    const std::string enter = "dungeon/detail/buttons/enter", sweep = "dungeon/detail/buttons/sweep";
    const auto open = [&hands] { return hands.ReturnToGame() && hands.Tap("openBattleMenu"); };
    bool used = false;
    for (const char* dungeon : {"tabMasks", "tabBolts", "tabPets", "tabStones", "tabGold"}) {
        const std::string tab = std::string("BattleMenu/rail/") + dungeon;
        if (!hands.Tap(tab)) continue;
        for (bool won = true; won && Hands::IsEnabled(enter) &&
                              IsWorthATry("dungeon/detail/lines/content/PowerLine/plate/suggested");) {
            won = Fight(hands, enter);
            used |= won;
            if (open()) hands.Tap(tab);
        }
        while (hands.Claim(sweep)) used = true;
    }
    return used;
}

// Also rolls the abilities of the awakening.
bool Habits::ImproveMasksAndRobots(Hands& hands) {
    bool grown =
        Hands::SeesBadge("Growth/rail/tabMasks") && hands.Tap("Growth/rail/tabMasks") && PaintMask(hands);
    grown |= hands.Tap("Growth/rail/tabRobots") && ImproveRobots(hands);
    return (hands.Tap("Growth/rail/tabAwakening") && RollAbilities(hands)) || grown;
}

// Fights trial after trial until one is lost or too hard. Robots must be enhanced before each of their
// trials.
bool Habits::FightTrials(Hands& hands) {
    const auto open = [&hands](const char* tab) {
        return hands.ReturnToGame() && hands.Tap("openGrowth") && hands.Tap(tab);
    };
    int won = 0;
    while (open("Growth/rail/tabAwakening") && TryTrial(hands, "Growth/sheet/awakening/trials")) ++won;
    while (open("Growth/rail/tabRobots") &&
           (ImproveRobots(hands), TryTrial(hands, "Growth/sheet/robots/lab")))
        ++won;
    return won > 0;
}
