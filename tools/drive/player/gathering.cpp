/*
 * Taps through the screens that give the player goods, from summons to events, and uses up some of
 * them in the bag. The habits keep nothing between visits: dots, labels and the success of each
 * tap decide what happens next. Each habit returns whether it achieved something. For that reason
 * a result is joined with `|=`, or the new action stands before the old result in an `||`, so that
 * an earlier success never skips a later step.
 */
#include <fmt/format.h>

#include <string>
#include <utility>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that bring new things: summons, supplies, and what is done with them in the bag.

namespace {

constexpr int MostRounds = 20;  // of one kind in a visit
constexpr const char* GemsIcon = "1";
constexpr std::pair NeverDrawn(1., 0.);  // a summon's level, and the draws on its bar

constexpr const char* SummonTabs[] = {"Summon/rail/tabWeapons", "Summon/rail/tabSkills",
                                      "Summon/rail/tabPets", "Summon/rail/tabTreasures"};

bool Draw(Hands& hands, const std::string& button) {
    if (!hands.Tap(button) || !hands.WaitUntil([] { return Hands::Sees("Summon/result"); }, 10)) return false;
    hands.Wait(1);
    // The button may be missing. Then this tap does nothing and the wait below ends at once.
    hands.Tap("Summon/result/skipButton");
    hands.WaitUntil([] { return !Hands::Sees("Summon/result/skipButton"); }, 20);
    hands.Wait(1);
    hands.Back();
    return true;
}

bool DrawWithTickets(Hands& hands) {
    // Tries the buttons from draw3 down to draw0 and passes over those priced in gems, so gems
    // aren't spent here. It stops after one draw, and the caller repeats it.
    for (int size = 3; size >= 0; --size) {
        const std::string button = fmt::format("draws/paid/draw{}", size);
        if (Hands::Picture(button + "/price/icon") != GemsIcon && Draw(hands, button)) return true;
    }
    return false;
}

// Makes one draw at most, with the first button that works, and doesn't look at the price.
bool DrawMost(Hands& hands) {
    return Draw(hands, "draws/paid/draw3") || Draw(hands, "draws/paid/draw2") ||
           Draw(hands, "draws/paid/draw1");
}

bool TakeWhatIsFree(Hands& hands) {
    bool taken = Draw(hands, "draws/ad");
    for (int round = 0; round < MostRounds; ++round) {
        // A claim is tried before the tickets in each round, so what becomes claimable through a
        // draw is taken in the next round.
        if (!hands.TapAndAgree("Summon/stage/foot/claim") && !DrawWithTickets(hands)) break;
        taken = true;
    }
    return taken;
}

// The rarest one gets the stones. He wears it once the button says that it strikes harder than the one
// before.
bool TendWeapons(Hands& hands) {
    // Combining comes first, so the shelf is read as it is afterwards.
    bool changed = Hands::SeesDot("combineAll") && hands.TapAndAgree("combineAll");
    const std::string shelf = "Bag/sheet/weapons/shelf", buttons = "weapons/detail/buttons/";
    std::string rarest;
    hands.Browse(shelf, [&](const std::string& tile) {
        // A tile without a count isn't his. The last one that has a count stays, which relies on
        // the shelf running from common to rare.
        if (!Hands::Reads(tile + "/countText").empty()) rarest = tile;
        return true;
    });
    if (rarest.empty() || !hands.Reach(shelf, rarest) || !hands.Tap(rarest)) return changed;
    // Holds whichever of the two buttons responds, until neither does or the rounds are used up.
    for (int round = 0; round < MostRounds &&
                        (hands.Hold(buttons + "enhance", 1) || hands.Hold(buttons + "enhanceAside", 1));
         ++round)
        changed = true;
    return hands.Tap(buttons + "equip") || changed;
}

bool TendArmor(Hands& hands) {
    // The best pieces must be on before the rest is dismantled.
    const bool worn = Hands::SeesDot("wearBest") && hands.Tap("wearBest");
    return hands.TapAndAgree("dismantleAll") || worn;
}

bool OpenBoxes(Hands& hands) {
    // Picks no item itself, but taps the same button until it fails.
    int kinds = 0;
    while (kinds < MostRounds && hands.TapAndAgree("items/detail/buttons/use")) ++kinds;
    return kinds > 0;
}

}  // namespace

// Gems go into the kind of which he has had the fewest, among those that he knows, and what is left into
// treasures.
bool Habits::Summon(Hands& hands) {
    bool drawn = false;
    const char* behind = nullptr;
    std::pair<double, double> fewest;
    for (const char* tab : SummonTabs) {
        // Read before the tap, because opening the tab may put the dot out.
        const bool called = Hands::SeesDot(tab);
        if (!hands.Tap(tab)) continue;
        // Comes before the numbers are read, so they include the free draws.
        if (called) drawn |= TakeWhatIsFree(hands);
        const std::pair had(Hands::Number("Summon/stage/top/label"),
                            Hands::Number("Summon/stage/top/gauge/label"));
        // Pairs compare the level first and the bar second. With weapons at (3, 5), skills at (2,
        // 40) and pets at (1, 0), pets are skipped as never drawn and skills are chosen. On a tie
        // the earlier tab stays.
        if (had <= NeverDrawn || (behind && had >= fewest)) continue;
        behind = tab;
        fewest = had;
    }
    // `behind` is still null if no kind has been drawn yet, and then this step is left out.
    drawn |= behind && hands.Tap(behind) && DrawMost(hands);
    return (hands.Tap("Summon/rail/tabTreasures") && Draw(hands, "draws/paid/draw1")) || drawn;
}

bool Habits::OpenCrates(Hands& hands) {
    int crates = 0;
    // The offer must already be open at the call, and only later rounds open it again. A crate
    // counts as soon as it is taken, even if no other follows.
    do {
        hands.WaitUntil([] { return Hands::Sees("SupplyOffer/sheet/take"); }, 5);  // the best is chosen
        if (!hands.TapAndAgree("SupplyOffer/sheet/take")) break;
    } while (++crates < MostRounds && hands.BackToGame() && Hands::SeesDot("openSupplyOffer") &&
             hands.Tap("openSupplyOffer"));
    return crates > 0;
}

bool Habits::CollectSupplies(Hands& hands) {
    bool gained = hands.TapAndAgree("Supply/stage/foot/collect");
    // Tried whether or not there was anything to collect.
    gained |= hands.TapAndAgree("Supply/sheet/upgrade/needs/buttons/upgradeButton");
    while (hands.TapAndAgree("Supply/sheet/upgrade/progress/buttons/shorten")) gained = true;
    return gained;
}

bool Habits::TendBag(Hands& hands) {
    // Boxes are opened before the dot on the armor tab is read, so armor that comes out of them
    // can be tended in the same visit.
    const bool opened =
        Hands::SeesDot("Bag/rail/tabItems") && hands.Tap("Bag/rail/tabItems") && OpenBoxes(hands);
    const bool dressed =
        Hands::SeesDot("Bag/rail/tabArmor") && hands.Tap("Bag/rail/tabArmor") && TendArmor(hands);
    // Needs no dot, since stones can be spent on a weapon without one.
    return (hands.Tap("Bag/rail/tabWeapons") && TendWeapons(hands)) || opened || dressed;
}

bool Habits::ClaimQuests(Hands& hands) {
    bool claimed = false;
    for (const char* tab : {"Quests/rail/tabDaily", "Quests/rail/tabRepeat"})
        while (Hands::SeesDot(tab) && hands.Tap(tab) && hands.Claim("Quests/sheet/claimAll")) claimed = true;
    return claimed;
}

// Page after page, of each pass that calls.
bool Habits::ClaimPasses(Hands& hands) {
    bool claimed = false;
    for (const char* tab : {"tabMonth", "tabHunter", "tabLevel", "tabJourney", "tabArcade"}) {
        const std::string pass = std::string("Pass/rail/") + tab;
        // Stops when the dot goes out, when a claim fails or after the last round, so a dot that
        // claiming can't clear doesn't hold him here.
        for (int round = 0; round < MostRounds && Hands::SeesDot(pass); ++round) {
            hands.Tap(pass);
            // The last page with a dot stays open for the claim. With dots on page1 and page3, the
            // first round claims page3, and page1 gets its turn in the next round if the pass
            // still calls.
            for (const char* page : {"page1", "page2", "page3"})
                if (Hands::SeesDot(std::string("Pass/stage/foot/") + page)) hands.Tap(page);
            if (!hands.Claim("Pass/sheet/claimAll")) break;
            claimed = true;
        }
    }
    return claimed;
}

bool Habits::TakeDailyGift(Hands& hands) {
    return hands.Claim("Attendance/window/gifts/claim");
}

bool Habits::ReadMail(Hands& hands) {
    return hands.Claim("Mail/window/claimAll");
}

// Opens every event with a dot, from the top of the list. The last row leads to the pass.
bool Habits::JoinEvents(Hands& hands) {
    constexpr const char* buttons[] = {"tenDays/claim",         "firstWeek/claim",      "growth/claimAll",
                                       "roulette/buttons/many", "roulette/buttons/one", "raise/buttons/many",
                                       "raise/buttons/one"};
    bool joined = false;
    hands.Browse("Events/stage/events", [&](const std::string& row) {
        // Returning true goes on to the next row, so an event that doesn't open is merely skipped.
        if (!Hands::SeesDot(row) || !hands.Tap(row)) return true;
        // All buttons are tried for each event, and those that it doesn't have just fail. In the
        // list, `many` stands before `one`, so the big step comes first.
        for (const char* button : buttons) joined |= hands.Claim(std::string("Events/sheet/") + button);
        hands.Browse("Events/sheet/roulette/rewards/list", [&](const std::string& reward) {
            joined |= hands.Claim(reward + "/claim");
            return true;
        });
        joined |= hands.BuyAll("Events/sheet/exchange/offers");
        return true;
    });
    // ClaimPasses stands first because it must run even when an event has already given something.
    return ClaimPasses(hands) || joined;
}
