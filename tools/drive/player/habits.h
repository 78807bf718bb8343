#pragma once

#include <span>
#include <string>

#include "tools/drive/player/hands.h"

// One thing that a player does again and again, on one screen.
struct Habit {
    const char* deed;    // as his diary has it
    const char* button;  // of the main layer or its menu, whose sign calls him
    // Whether the player also looks in without a sign, after a defeat or a long while.
    bool afterDefeat;
    float pause;          // seconds that he leaves it alone after a visit
    bool (*act)(Hands&);  // on the open screen; false when there was nothing to do
    bool inMenu = false;
    int gems = 0;         // having this many calls him as a sign does
    bool forFun = false;  // he needs no sign: whenever his pause is over, and at once when something opens
    const char* sign = "badge";  // the red dot

    bool ShowsSign() const { return Hands::Sees(std::string(button) + "/" + sign); }
};

std::span<const Habit> AllHabits();  // the most urgent first

namespace Habits {

// growing.cpp
bool Train(Hands& hands);
bool RaiseBooks(Hands& hands);
bool TendSkills(Hands& hands);
bool TendPets(Hands& hands);

// gathering.cpp
bool Summon(Hands& hands);
bool OpenCrates(Hands& hands);
bool CollectSupplies(Hands& hands);
bool TendBag(Hands& hands);
bool ClaimQuests(Hands& hands);
bool ClaimPasses(Hands& hands);
bool TakeDailyGift(Hands& hands);
bool JoinEvents(Hands& hands);
bool ReadMail(Hands& hands);

// venturing.cpp
bool BeginBattle(Hands& hands, const std::string& enter);  // false when the button leads into none
bool ReturnToFront(Hands& hands);                          // from the main layer
bool SendPetsOut(Hands& hands);
bool EnterDungeons(Hands& hands);
bool Tinker(Hands& hands);
bool GoOnTrial(Hands& hands);

// challenging.cpp
bool FightDuels(Hands& hands);
bool PlayArcade(Hands& hands);
bool ClimbTower(Hands& hands);
bool FollowChallenges(Hands& hands);

// spending.cpp
bool Shop(Hands& hands);
bool BuyLooks(Hands& hands);
bool KeepBoosts(Hands& hands);

// belonging.cpp
bool HelpGuild(Hands& hands);
bool CollectTitles(Hands& hands);

// surviving.cpp
bool SurviveNights(Hands& hands);

}  // namespace Habits
