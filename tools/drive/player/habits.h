#pragma once

#include <span>
#include <string>

#include "tools/drive/player/hands.h"

// An activity that a player repeats again and again on one screen.
struct Habit {
    const char* activity;  // Its name in the diary: "trains".
    const char* button;    // Opens the screen, from the main layer or its menu.
    bool unasked;          // Whether he also looks in without a sign, after a while or a defeat.
    float pause;           // The fewest seconds between two visits.
    // Is called with the screen open. Returns false when there was nothing to do.
    bool (*perform)(Hands&);
    bool inMenu = false;
    int gems = 0;  // If not 0, he also opens the screen when he has this many gems.
    // The part of the button that calls him: the red dot, or a count above 0.
    const char* sign = "badge";

    bool ShowsSign() const {
        const std::string part = std::string(button) + "/" + sign;
        return Hands::Sees(part) && Hands::TextAt(part) != "0";
    }
};

std::span<const Habit> AllHabits();  // The most urgent first.

namespace Habits {

// training_skills_pets.cpp
bool Train(Hands& hands);
bool LevelUpBooks(Hands& hands);
bool ManageSkills(Hands& hands);
bool ManagePets(Hands& hands);

// summons_bag_rewards.cpp
bool Summon(Hands& hands);
bool OpenCrates(Hands& hands);
bool CollectSupplies(Hands& hands);
bool ManageBag(Hands& hands);
bool ClaimQuests(Hands& hands);
bool ClaimPasses(Hands& hands);
bool TakeDailyGift(Hands& hands);
bool JoinEvents(Hands& hands);
bool ReadMail(Hands& hands);

// dungeons_and_trials.cpp
// Taps the button and confirms the loadout for the battle. Returns false when no battle has begun.
bool BeginBattle(Hands& hands, const std::string& button);
// Goes to the newest stage. Begins at the main layer.
bool ReturnToNewestStage(Hands& hands);
bool SendPetsOut(Hands& hands);
bool EnterDungeons(Hands& hands);
bool ImproveMasksAndRobots(Hands& hands);
bool FightTrials(Hands& hands);

// arena_tower_arcade.cpp
bool FightDuels(Hands& hands);
bool PlayArcade(Hands& hands);
bool ClimbTower(Hands& hands);

// shop_and_boosts.cpp
bool Shop(Hands& hands);
bool BuyOutfits(Hands& hands);
bool RenewBoosts(Hands& hands);

// guild_and_titles.cpp
bool HelpGuild(Hands& hands);
bool CollectTitles(Hands& hands);

// horde_night.cpp
bool SurviveNights(Hands& hands);

}  // namespace Habits
