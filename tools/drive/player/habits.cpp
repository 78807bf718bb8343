#include "tools/drive/player/habits.h"

std::span<const Habit> AllHabits() {
    using namespace Habits;
    // clang-format off
    // Activity, button, after a defeat, pause, function, in the menu, gems, for fun, sign: see Habit.
    static constexpr Habit habits[] = {
        {"trains",               "openEnhance",     true,  10,  Train},
        {"keeps boosts running", "boosts/boost0",   false, 60,  RenewBoosts, false, 0, false, "disc/film"},
        {"keeps boosts running", "boosts/boost1",   false, 60,  RenewBoosts, false, 0, false, "disc/film"},
        {"keeps boosts running", "boosts/boost2",   false, 60,  RenewBoosts, false, 0, false, "disc/film"},
        {"shops",                "openShop",        false, 1200, Shop, false, 100},
        {"summons",              "openSummon",      false, 20,  Summon, false, 1400},
        {"opens crates",         "openSupplyOffer", false, 10,  OpenCrates},
        {"collects supplies",    "openSupply",      false, 30,  CollectSupplies},
        {"sees to his bag",      "openBag",         true,  10,  ManageBag},
        {"sees to his skills",   "openSkills",      true,  10,  ManageSkills},
        {"sees to his pets",     "openPets",        true,  10,  ManagePets},
        {"sends pets out",       "openPets",        false, 1800, SendPetsOut, false, 0, true},
        {"claims quests",        "openQuests",      false, 60,  ClaimQuests},
        {"claims passes",        "openPass",        false, 60,  ClaimPasses},
        {"takes his daily gift", "openAttendance",  false, 600, TakeDailyGift, true},
        {"reads his mail",       "openMail",        false, 60,  ReadMail},
        {"joins events",         "openEvents",      false, 3600, JoinEvents},
        {"helps his guild",      "openGuild",       false, 3600, HelpGuild, true, 0, true},
        {"collects titles",      "openProfile",     false, 120, CollectTitles, true},
        {"buys a look",          "openShop",        false, 7200, BuyOutfits, false, 750},
        {"raises books",         "openBook",        false, 60,  LevelUpBooks, true},
        {"goes into battle",     "openBattleMenu",  false, 120, EnterDungeons},
        {"climbs the tower",     "openBattleMenu",  false, 1800, ClimbTower, false, 0, true},
        {"plays the arcade",     "openBattleMenu",  false, 3600, PlayArcade, false, 0, true},
        {"survives a night",     "openBattleMenu",  false, 3600, SurviveNights, false, 0, true},
        {"fights duels",         "openBattleMenu",  false, 3600, FightDuels, false, 0, true},
        {"tinkers and rerolls",  "openGrowth",      false, 600, ImproveMasksAndRobots, false, 0, true},
        {"goes on trial",        "openGrowth",      false, 1800, FightTrials, false, 0, true},
    };
    // clang-format on
    return habits;
}
