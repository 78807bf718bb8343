#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "battle/battle_manager.h"
#include "store/families/player.h"
#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that lead away from the stages: dungeons, and the trials with what they give.

using DataHandler::PlayData;

namespace {

constexpr float LongestBattle = 300;  // seconds, with the levels that follow a won one
constexpr int Abilities = 6;
constexpr const char* ExpeditionAreas = "Pets/sheet/expeditions/areas";

bool OnTheStages() {
    return BattleManager::Type() == eBattleType::Stage;
}

// While one battle makes way for another, every button refuses him.
void AwaitField(Hands& hands) {
    hands.WaitUntil([] { return !BattleManager::IsChanging(); }, 10);
}

// Fights level after level for as long as the game advises the next one. True when one was won.
bool Fight(Hands& hands, const std::string& enter) {
    if (!Habits::BeginBattle(hands, enter)) return false;
    bool won = false;
    hands.WaitUntil(
        [&] {
            won |= Hands::Sees("rewardWindow") || Hands::Sees("awakeningWindow");
            hands.Tap(Hands::IsYellow("nextLevelOffer/next") ? "nextLevelOffer/next"
                                                             : "nextLevelOffer/leave");
            return OnTheStages() && Hands::Sees("openMenu");  // its buttons come back under the fade
        },
        LongestBattle);
    return won;
}

// The strongest go first. False when they don't suffice.
bool SendParty(Hands& hands, const std::string& area) {
    constexpr int most = 5;
    const std::string detail = "Pets/sheet/expeditions/detail/", setOff = detail + "buttons/setOff";
    int sent = 0;
    if (!hands.Reach(ExpeditionAreas, area) || !hands.Tap(area)) return false;
    if (hands.Claim(detail + "buttons/claim")) return true;
    hands.Browse(detail + "pets", [&](const std::string& pet) {
        sent += !Hands::Sees(pet + "/away") && hands.Tap(pet);
        return sent < most && !Hands::Offered(setOff);
    });
    return hands.Tap(setOff);
}

bool TryTrial(Hands& hands, const std::string& list) {
    std::string enter;
    hands.Browse(list, [&](const std::string& row) {
        if (Hands::IsYellow(row + "/enter")) enter = row + "/enter";
        return enter.empty();
    });
    return !enter.empty() && Fight(hands, enter);
}

// With a wrench to each try, for as long as he has any.
bool PaintMask(Hands& hands) {
    const std::string buttons = "masks/detail/buttons/", wrench = "masks/paint/odds/wrench";
    const auto tryOn = [&] {
        if (!Hands::Sees(buttons + "putOn")) return false;
        if (!Hands::Sees(wrench + "/on")) hands.Tap(wrench);
        return hands.TapAndAgree(buttons + "putOn");
    };
    bool painted = false;
    while (hands.TapAndAgree(buttons + "paintButton") || tryOn()) painted = true;
    return painted;
}

// Keeps the abilities that help in fights and have at least that letter. True when all do.
bool KeepAbilities(Hands& hands, const std::string& letter) {
    static constexpr std::string_view useless[] = {"Gold found", "Experience gained", "Boxes found"};
    bool all = true;
    for (int n = 0; n < Abilities; ++n) {
        const std::string ability = fmt::format("awakening/reroll/pane/abilities/content/cell{}", n);
        const bool good = Hands::Picture(ability + "/icon") >= letter &&
                          std::ranges::count(useless, Hands::Reads(ability + "/nameText")) == 0;
        const bool kept = Hands::Picture(ability + "/lock") == "-101";
        if (good != kept) hands.Tap(ability);
        all &= good;
    }
    return all;
}

// Each one that he keeps makes the next roll dearer. Once all are good he tries for better ones, if he has
// dice enough to come back to good ones.
bool RollAbilities(Hands& hands) {
    constexpr int mostRolls = 60, plenty = 4000;
    const char *good = "305", *better = "306";
    int rolls = 0;
    while (rolls < mostRolls) {
        if (KeepAbilities(hands, good) &&
            (Hands::Number("Growth/head/amounts/dice") < plenty || KeepAbilities(hands, better)))
            break;
        if (!hands.TapAndAgree("awakening/reroll/pane/buttons/rerollButton")) break;
        ++rolls;
    }
    return rolls > 0;
}

bool TendRobots(Hands& hands) {
    bool grown = hands.Claim("Growth/stage/workshop/foot/collect");
    while (hands.TapAndAgree("robots/detail/buttons/enhance")) grown = true;
    if (Hands::SeesDot("robots/views/tabMine") && hands.Tap("robots/views/tabMine"))
        while (hands.TapAndAgree("mine/buttons/upgradeButton")) grown = true;
    hands.Tap("robots/views/tabLab");
    return grown;
}

// The first stage of an area, from that row of the list on, that he hasn't won.
bool GoToUnwon(Hands& hands, int row) {
    for (const std::string shelf = "Stages/sheet/shelf";; ++row) {
        const std::string cell = fmt::format("{}/content/cell{}", shelf, row);
        if (!hands.Reach(shelf, cell)) return false;
        if (Hands::Sees(cell + "/done")) continue;
        hands.Tap(cell);
        AwaitField(hands);
        return hands.Tap("Stages/sheet/detail/buttons/goButton");
    }
}

}  // namespace

bool Habits::BeginBattle(Hands& hands, const std::string& enter) {
    AwaitField(hands);
    if (!hands.Tap(enter)) return false;
    hands.Tap("BattlePresets/sheet/buttons/confirmButton");
    return hands.WaitUntil([] { return !OnTheStages(); }, 5);  // a stage that was just won refuses him
}

// The front is the next stage without a tick, be it in the next area.
bool Habits::ReturnToFront(Hands& hands) {
    return hands.Tap("openStages") && (GoToUnwon(hands, PlayData->curStage % 100) ||
                                       (hands.Tap("Stages/stage/top/nextButton") && GoToUnwon(hands, 0)));
}

// Sends pets to the farthest area that they can reach, as it pays best. Those that are back go out again.
bool Habits::SendPetsOut(Hands& hands) {
    constexpr int mostParties = 10;  // that come and go in a visit
    const auto sendOne = [&hands] {
        std::vector<std::string> areas;
        hands.Browse(ExpeditionAreas, [&](const std::string& area) {
            if (Hands::Sees(area + "/closed")) return false;
            areas.insert(areas.begin(), area);
            return true;
        });
        return std::ranges::any_of(areas, [&](const std::string& area) { return SendParty(hands, area); });
    };
    int parties = 0;
    if (hands.Tap("Pets/rail/tabExpeditions"))
        while (parties < mostParties && sendOne()) ++parties;
    return parties > 0;
}

// Visits every dungeon that calls him. He fights while the next level is worth a try, and sweeps with what is
// left once it isn't.
bool Habits::EnterDungeons(Hands& hands) {
    const std::string enter = "dungeon/detail/buttons/enter", sweep = "dungeon/detail/buttons/sweep";
    const auto open = [&hands] { return hands.BackToGame() && hands.Tap("openBattleMenu"); };
    bool used = false;
    for (const char* dungeon : {"tabMasks", "tabBolts", "tabPets", "tabStones", "tabGold"}) {
        const std::string tab = std::string("BattleMenu/rail/") + dungeon;
        if (!Hands::SeesDot(tab) || !hands.Tap(tab)) continue;
        for (bool won = true; won && Hands::IsYellow(enter);) {
            won = Fight(hands, enter);
            used |= won;
            if (open()) hands.Tap(tab);
        }
        while (Hands::IsYellow(sweep) && hands.Claim(sweep)) used = true;
        open();
    }
    return FollowChallenges(hands) || used;
}

bool Habits::Tinker(Hands& hands) {
    bool grown =
        Hands::SeesDot("Growth/rail/tabMasks") && hands.Tap("Growth/rail/tabMasks") && PaintMask(hands);
    grown |= hands.Tap("Growth/rail/tabRobots") && TendRobots(hands);
    return (hands.Tap("Growth/rail/tabAwakening") && RollAbilities(hands)) || grown;
}

// Trial after trial for as long as he wins. A robot must have grown before each of its own.
bool Habits::GoOnTrial(Hands& hands) {
    const auto open = [&hands](const char* tab) {
        return hands.BackToGame() && hands.Tap("openGrowth") && hands.Tap(tab);
    };
    int won = 0;
    while (open("Growth/rail/tabAwakening") && TryTrial(hands, "Growth/sheet/awakening/trials")) ++won;
    while (open("Growth/rail/tabRobots") && (TendRobots(hands), TryTrial(hands, "Growth/sheet/robots/lab")))
        ++won;
    return won > 0;
}
