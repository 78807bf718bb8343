#include <fmt/format.h>

#include <string>
#include <utility>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that bring new goods (summons, supplies, quests, passes, events and mail), and those for the
// bag.

namespace {

constexpr int MaxRounds = 20;            // The most times that one action is repeated in a visit.
constexpr int MaxGiftDays = 14;          // The most days that a board of daily gifts has.
constexpr const char* GemsIcon = "1";    // The name of the picture on buttons that cost gems.
constexpr std::pair NeverDrawn(1., 0.);  // The summon's level, and the draws on its bar.

constexpr const char* SummonTabs[] = {"Summon/rail/tabWeapons", "Summon/rail/tabSkills",
                                      "Summon/rail/tabPets", "Summon/rail/tabTreasures"};

bool Draw(Hands& hands, const std::string& button) {
    if (!hands.Tap(button) || !hands.WaitUntil([] { return Hands::Sees("Summon/result"); }, 10)) return false;
    hands.Wait(1);
    hands.Back();
    return true;
}

// The buttons draw0 to draw3 are for 1, 10, 30 and 300 draws.
bool DrawWithTickets(Hands& hands) {
    for (int index = 3; index >= 0; --index) {
        const std::string button = fmt::format("draws/paid/draw{}", index);
        if (Hands::SpriteName(button + "/price/icon") != GemsIcon && Draw(hands, button)) return true;
    }
    return false;
}

bool DrawAsManyAsPossible(Hands& hands) {
    return Draw(hands, "draws/paid/draw3") || Draw(hands, "draws/paid/draw2") ||
           Draw(hands, "draws/paid/draw1");
}

bool DrawForFree(Hands& hands) {
    bool drawn = false;
    for (int round = 0; round < MaxRounds; ++round) {
        if (!hands.TapAndConfirm("Summon/stage/foot/claim") && !DrawWithTickets(hands)) break;
        drawn = true;
    }
    return drawn;
}

// Enhances the rarest weapon, and equips it if its first effect, the damage, is higher than that of the
// equipped one, which is selected at first.
bool ManageWeapons(Hands& hands) {
    bool changed = hands.TapAndConfirm("combineAll");
    const std::string shelf = "Bag/sheet/weapons/shelf", buttons = "weapons/detail/buttons/",
                      damage = "NextLine/values/now";
    const double equippedDamage = Hands::NumberAt(damage);
    // The rarest weapons are the last on the shelf. Only owned ones show their level, in countText.
    std::string rarest;
    hands.BrowseList(shelf, [&](const std::string& tile) {
        if (!Hands::TextAt(tile + "/countText").empty()) rarest = tile;
        return true;
    });
    if (rarest.empty() || !hands.ScrollTo(shelf, rarest) || !hands.Tap(rarest)) return changed;
    for (int round = 0; round < MaxRounds && hands.Hold(buttons + "enhance", 1); ++round) changed = true;
    return (Hands::NumberAt(damage) > equippedDamage && hands.Tap(buttons + "equip")) || changed;
}

bool ManageArmor(Hands& hands) {
    hands.Tap("wearBest");
    return hands.TapAndConfirm("dismantleAll");
}

bool OpenBoxes(Hands& hands) {
    int kinds = 0;
    while (kinds < MaxRounds && hands.Tap("items/shelf/content/cell0") &&
           hands.TapAndConfirm("items/detail/buttons/use"))
        ++kinds;
    return kinds > 0;
}

// Claims today's gift on a board of daily gifts.
bool ClaimGift(Hands& hands, const std::string& gifts) {
    for (int day = 1; day <= MaxGiftDays; ++day) {
        const std::string gift = gifts + "/board/day" + std::to_string(day);
        if (Hands::Sees(gift + "/waiting")) return hands.Claim(gift);
    }
    return false;
}

}  // namespace

// Uses tickets, and advertisements for kinds of goods that were drawn before. Then spends gems on the kind
// of these with the fewest draws, and on ten treasures.
bool Habits::Summon(Hands& hands) {
    bool drawn = false;
    const char* fewestTab = nullptr;
    std::pair<double, double> fewest;
    for (const char* tab : SummonTabs) {
        if (!hands.Tap(tab)) continue;
        drawn |= DrawForFree(hands);
        const std::pair levelAndDraws(Hands::NumberAt("Summon/stage/top/label"),
                                      Hands::NumberAt("Summon/stage/top/gauge/label"));
        if (levelAndDraws <= NeverDrawn) continue;
        drawn |= Draw(hands, "draws/ad");
        if (fewestTab && levelAndDraws >= fewest) continue;
        fewestTab = tab;
        fewest = levelAndDraws;
    }
    drawn |= fewestTab && hands.Tap(fewestTab) && DrawAsManyAsPossible(hands);
    return (hands.Tap("Summon/rail/tabTreasures") && Draw(hands, "draws/paid/draw1")) || drawn;
}

bool Habits::OpenCrates(Hands& hands) {
    int crates = 0;
    do {
        // Takes the recommended piece.
        const std::string cards = "SupplyOffer/sheet/cards/";
        hands.WaitUntil([&] { return Hands::Sees(cards + "card2"); }, 5);
        for (const char* card : {"card0", "card1", "card2"})
            if (Hands::Sees(cards + card + "/mark")) hands.Tap(cards + card);
        if (!hands.Claim("SupplyOffer/sheet/take")) break;
    } while (++crates < MaxRounds && hands.ReturnToGame() && Hands::NumberAt("openSupplyOffer/caption") > 0 &&
             hands.Tap("openSupplyOffer"));
    return crates > 0;
}

bool Habits::CollectSupplies(Hands& hands) {
    bool gained = hands.TapAndConfirm("Supply/stage/foot/collect");
    gained |= hands.TapAndConfirm("Supply/sheet/upgrade/needs/buttons/upgradeButton");
    while (hands.TapAndConfirm("Supply/sheet/upgrade/progress/buttons/shorten")) gained = true;
    return gained;
}

bool Habits::ManageBag(Hands& hands) {
    const bool opened = hands.Tap("Bag/rail/tabItems") && OpenBoxes(hands);
    const bool dressed = hands.Tap("Bag/rail/tabArmor") && ManageArmor(hands);
    return (hands.Tap("Bag/rail/tabWeapons") && ManageWeapons(hands)) || opened || dressed;
}

bool Habits::ClaimQuests(Hands& hands) {
    bool claimed = false;
    for (const char* tab : {"Quests/rail/tabDaily", "Quests/rail/tabRepeat"})
        while (Hands::SeesBadge(tab) && hands.Tap(tab) && hands.Claim("Quests/sheet/claimAll"))
            claimed = true;
    return claimed;
}

// Claims page after page of each pass with a dot.
bool Habits::ClaimPasses(Hands& hands) {
    bool claimed = false;
    for (const char* tab : {"tabMonth", "tabHunter", "tabLevel", "tabJourney", "tabArcade"}) {
        const std::string pass = std::string("Pass/rail/") + tab;
        for (int round = 0; round < MaxRounds && Hands::SeesBadge(pass); ++round) {
            hands.Tap(pass);
            for (const char* page : {"page1", "page2", "page3"})
                if (Hands::SeesBadge(std::string("Pass/stage/foot/") + page)) hands.Tap(page);
            if (!hands.Claim("Pass/sheet/claimAll")) break;
            claimed = true;
        }
    }
    return claimed;
}

bool Habits::TakeDailyGift(Hands& hands) {
    return ClaimGift(hands, "Attendance/window/gifts");
}

bool Habits::ReadMail(Hands& hands) {
    return hands.Claim("Mail/window/claimAll");
}

// Opens every event with a dot, from the top of the list. The last row leads to the pass.
bool Habits::JoinEvents(Hands& hands) {
    constexpr const char* buttons[] = {"growth/claimAll", "roulette/buttons/many", "roulette/buttons/one",
                                       "raise/buttons/many", "raise/buttons/one"};
    bool joined = false;
    hands.BrowseList("Events/stage/events", [&](const std::string& row) {
        if (!Hands::SeesBadge(row) || !hands.Tap(row)) return true;
        for (const char* board : {"tenDays", "firstWeek"})
            joined |= ClaimGift(hands, std::string("Events/sheet/") + board);
        for (const char* button : buttons) joined |= hands.Claim(std::string("Events/sheet/") + button);
        for (int day = 1; day <= 7; ++day)
            if (const std::string tab = fmt::format("Events/sheet/growth/days/day{}", day);
                Hands::SeesBadge(tab) && hands.Tap(tab))
                joined |= hands.Claim("Events/sheet/growth/claimAll");
        hands.BrowseList("Events/sheet/roulette/rewards/list", [&](const std::string& reward) {
            joined |= hands.Claim(reward + "/claim");
            return true;
        });
        joined |= hands.BuyAll("Events/sheet/exchange/offers");
        return true;
    });
    return ClaimPasses(hands) || joined;
}
