#include <algorithm>
#include <string>
#include <string_view>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that turn what lies idle into something useful: the shop, and boosts for a short advertisement.

namespace {

struct Section {
    const char* tab;
    bool pays;  // else he takes only what an advertisement brings
};
constexpr Section Sections[] = {{"tabGems", false},  {"tabItems", false},  {"tabMileage", true},
                                {"tabArcade", true}, {"tabLimited", true}, {"tabPacks", true}};

bool OpenSection(Hands& hands, const char* tab) {
    return hands.Tap(std::string("Shop/rail/") + tab);
}

// Buys entries to the dungeons that bring what he is always short of.
bool BuyTickets(Hands& hands) {
    static constexpr std::string_view tickets[] = {"Gold Vault ticket", "Stone Quarry ticket",
                                                   "Pet Meadow ticket"};
    bool bought = false;
    hands.Browse("Shop/sheet/offers", [&](const std::string& offer) {
        if (std::ranges::count(tickets, Hands::Reads(offer + "/nameText")) > 0)
            while (hands.Claim(offer + "/buy")) bought = true;
        return true;
    });
    return bought;
}

}  // namespace

bool Habits::Shop(Hands& hands) {
    bool bought = false;
    for (const auto& [tab, pays] : Sections)
        bought |= OpenSection(hands, tab) && hands.BuyAll("Shop/sheet/offers", pays);
    return (OpenSection(hands, "tabItems") && BuyTickets(hands)) || bought;
}

// Buys one at a time, because they are expensive.
bool Habits::BuyLooks(Hands& hands) {
    bool bought = false;
    for (const char* tab : {"tabOutfits", "tabWeaponSkins"})
        if (!bought && OpenSection(hands, tab))
            hands.Browse("Shop/sheet/offers",
                         [&](const std::string& offer) { return !(bought = hands.Claim(offer + "/buy")); });
    return bought;
}

bool Habits::KeepBoosts(Hands& hands) {
    bool boosted = false;
    for (const char* boost : {"boost0", "boost1", "boost2"}) {
        const std::string foot = std::string("AdBuffs/window/cards/") + boost + "/foot/";
        boosted |= hands.Tap(foot + "raise");
        boosted |= hands.Tap(foot + "watch");
    }
    return boosted;
}
