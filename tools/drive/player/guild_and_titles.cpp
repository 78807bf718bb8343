/*
 * Performs two habits, each with its screen already open. HelpGuild joins a guild if there is none
 * yet, then goes from tab to tab and adds up whether anything was done. A tab that can't be tapped
 * is passed over, except for the hall at the start and the quests at the end, which end the visit.
 * CollectTitles follows the badges from the tabs down to the single pieces.
 */
#include <string>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits for the guild, and for the icons and titles that other players see.

namespace {

constexpr float LongestRaid = 120;  // Seconds, with the transitions into the raid and back.

// Joins the first guild of the list that is open to all.
bool Join(Hands& hands) {
    bool joined = false;
    hands.BrowseList("Guild/sheet/join/left/guilds", [&](const std::string& guild) {
        // The note is checked first, so closed guilds aren't even tapped. If asking fails,
        // browsing goes on with the next guild.
        joined = Hands::TextAt(guild + "/note") == "Open to all" && hands.Tap(guild) &&
                 hands.TapAndConfirm("Guild/sheet/join/detail/buttons/ask");
        return !joined;
    });
    return joined;
}

// Gives what costs nothing.
bool Donate(Hands& hands) {
    bool donated = false;
    for (const char* row : {"row0", "row1", "row2", "row3"}) {
        const std::string button = std::string("Guild/sheet/facilities/") + row + "/buyButton";
        // A price without an icon is taken as free. A missing row shows no icon either, but then
        // the tap fails and nothing counts as donated.
        donated |= !Hands::Sees(button + "/price/icon") && hands.Tap(button);
    }
    return donated;
}

bool Raid(Hands& hands) {
    if (!Habits::BeginBattle(hands, "Guild/sheet/raid/enter") ||
        !hands.WaitUntil([] { return Hands::Sees("raidResult"); }, LongestRaid))
        return false;
    hands.Back();
    return true;
}

bool Greet(Hands& hands) {
    // The menu's button belongs to the main layer, so the guild's screen has to be closed first.
    return hands.ReturnToGame() && hands.Tap("openMenu") && hands.Tap("openChat") &&
           hands.Write("Chat/sheet/messages/field", "Hello!") && hands.Tap("Chat/sheet/messages/send");
}

}  // namespace

// One of the guild's quests asks for a greeting in the chat.
bool Habits::HelpGuild(Hands& hands) {
    if (Hands::Sees("Guild/sheet/join") && !Join(hands)) return false;
    // The result isn't needed: if the hall hasn't appeared after 5 seconds, the tap below fails
    // and ends the visit.
    hands.WaitUntil([] { return Hands::Sees("Guild/stage/square/world/houses/hall"); }, 5);
    if (!hands.Tap("houses/hall")) return false;
    bool helped = hands.Claim("Guild/sheet/lobby/mine/checkIn");
    if (hands.Tap("Guild/rail/tabFacilities")) helped |= Donate(hands);
    if (hands.Tap("Guild/rail/tabShop")) helped |= hands.BuyAll("Guild/sheet/shop/offers");
    if (hands.Tap("Guild/rail/tabRaid")) helped |= Raid(hands);
    if (!hands.Tap("Guild/rail/tabQuests")) return helped;
    helped |= hands.Claim("Guild/sheet/quests/claimAll");
    // The greeting is sent only when the total reward can't be claimed. `helped` stands last
    // because a true value before Greet would skip the greeting.
    return hands.Claim("Guild/sheet/quests/total/claim") || Greet(hands) || helped;
}

bool Habits::CollectTitles(Hands& hands) {
    bool collected = false;
    for (const char* tab : {"tabIcons", "tabBattle", "tabGear", "tabSummon", "tabDungeons", "tabOther"}) {
        const std::string group = std::string("Profile/rail/") + tab;
        if (!Hands::SeesBadge(group) || !hands.Tap(group)) continue;
        // Read after the tap, since it depends on the tab that is now open.
        const bool icons = Hands::Sees("Profile/sheet/icons");
        hands.BrowseList(
            icons ? "Profile/sheet/icons" : "Profile/sheet/titles", [&](const std::string& piece) {
                const bool hasBadge =
                    icons ? Hands::SpriteName(piece + "/sign") == "badge" : Hands::SeesBadge(piece);
                if (hasBadge && hands.Tap(piece)) collected |= hands.Claim("mainButton");
                // Stops browsing once the tab has lost its badge, which saves scrolling through
                // the rest of the list.
                return Hands::SeesBadge(group);
            });
    }
    return collected;
}
