#include <string>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// Horde Night, and the potions that are paid with its coins.

namespace {

constexpr float LongestNight = 300;  // Seconds, with the transitions into the night and back.
constexpr int Potions = 6;

// Takes the rarest card, or the first one if none shows a rarity. A letter on the card stands for its rarity,
// and the names of the letters' pictures are in the order of the rarities.
void TakeCard(Hands& hands) {
    std::string best = "CardTable/sheet/cards/card0";
    if (!Hands::Sees(best + "/front")) return;
    for (const char* other : {"CardTable/sheet/cards/card1", "CardTable/sheet/cards/card2"})
        if (Hands::Sees(std::string(other) + "/front/letter") &&
            Hands::SpriteName(std::string(other) + "/front/letter") >
                Hands::SpriteName(best + "/front/letter"))
            best = other;
    hands.Tap(best);
}

bool Survive(Hands& hands) {
    if (!Habits::BeginBattle(hands, "overview/detail/enter")) return false;
    const auto isOver = [&hands] {
        TakeCard(hands);
        return Hands::Sees("NightReport/sheet/reward/coins");
    };
    if (!hands.WaitUntil(isOver, LongestNight)) return false;
    hands.Wait(2);  // The report first counts up to the number of kills.
    hands.Tap("NightReport/sheet/reward/send");
    return hands.WaitUntil([] { return Hands::Sees("Night/sheet"); }, 10);
}

// Brews until a potion is stronger than the one in use, and then uses it, or until the coins are spent.
bool Brew(Hands& hands, int potion) {
    const std::string row = "overview/potions/potion" + std::to_string(potion),
                      buttons = "brewing/detail/buttons/", brew = buttons + "brew",
                      question = "Night/question/window";
    if (!hands.Tap(row)) return false;
    bool brewed = false;
    while (hands.Tap(brew)) {
        hands.Wait(0.5f);
        brewed = true;
        if (!Hands::Sees(question)) continue;
        if (Hands::NumberAt(question + "/new/level") > Hands::NumberAt(question + "/used/level")) {
            hands.Tap(question + "/yes");
            break;
        }
        hands.Back();
        if (!hands.TapAndConfirm(buttons + "startOver")) break;
    }
    if (Hands::Sees(brew)) hands.Back();
    return brewed;
}

}  // namespace

bool Habits::SurviveNights(Hands& hands) {
    if (!hands.Tap("BattleMenu/rail/tabChallenges") || !hands.Tap("BattleMenu/sheet/challenges/night/enter"))
        return false;
    hands.Tap("Night/rail/tabOperation");
    bool done = false;
    while (Survive(hands)) done = true;
    for (int potion = 0; potion < Potions; ++potion) done |= Brew(hands, potion);
    return done;
}
