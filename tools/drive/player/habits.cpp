/*
 * Holds the table that ties each activity to its button, its conditions and the function that
 * performs it. The functions expect their screen to be open, so whoever walks the table has to
 * open it first. The array is static, so the returned span stays valid for the whole run.
 */
#include "tools/drive/player/habits.h"

// Order matters beyond urgency: several rows share a button, such as "openPets" or
// "openBattleMenu", and a search by screen that stops at the first match finds only the upper one.
// The values go by position, so a row with its own sign must also fill in the menu flag and the
// gems, as the boosts do with false and 0. The row for summons, for example, asks for 60 seconds
// between visits, allows a look without a sign, and names 1400 gems as a further reason to go.
std::span<const Habit> AllHabits() {
    using namespace Habits;
    // clang-format off
    // Activity, button, unasked, pause, function, in the menu, gems, sign: see Habit.
    static constexpr Habit habits[] = {
        {"trains",               "openEnhance",     false, 10,  Train},
        {"keeps boosts running", "boosts/boost0",   false, 60,  RenewBoosts, false, 0, "disc/film"},
        {"keeps boosts running", "boosts/boost1",   false, 60,  RenewBoosts, false, 0, "disc/film"},
        {"keeps boosts running", "boosts/boost2",   false, 60,  RenewBoosts, false, 0, "disc/film"},
        {"shops",                "openShop",        false, 1200, Shop, false, 100},
        {"summons",              "openSummon",      true,  60,  Summon, false, 1400},
        {"opens crates",         "openSupplyOffer", false, 10,  OpenCrates, false, 0, "caption"},
        {"collects supplies",    "openSupply",      false, 30,  CollectSupplies},
        {"sees to his bag",      "openBag",         true,  120, ManageBag},
        {"sees to his skills",   "openSkills",      true,  120, ManageSkills},
        {"sees to his pets",     "openPets",        true,  120, ManagePets},
        {"sends pets out",       "openPets",        true,  1800, SendPetsOut},
        {"claims quests",        "openQuests",      false, 60,  ClaimQuests},
        {"claims passes",        "openPass",        false, 60,  ClaimPasses},
        {"takes his daily gift", "openAttendance",  false, 600, TakeDailyGift, true},
        {"reads his mail",       "openMail",        false, 60,  ReadMail},
        {"joins events",         "openEvents",      false, 3600, JoinEvents},
        {"helps his guild",      "openGuild",       true,  3600, HelpGuild, true},
        {"collects titles",      "openProfile",     false, 120, CollectTitles, true},
        {"buys a look",          "openShop",        false, 7200, BuyOutfits, false, 750},
        {"raises books",         "openBook",        false, 60,  LevelUpBooks, true},
        {"goes into battle",     "openBattleMenu",  true,  120, EnterDungeons},
        {"climbs the tower",     "openBattleMenu",  true,  1800, ClimbTower},
        {"plays the arcade",     "openBattleMenu",  true,  3600, PlayArcade},
        {"survives a night",     "openBattleMenu",  true,  3600, SurviveNights},
        {"fights duels",         "openBattleMenu",  true,  3600, FightDuels},
        {"tinkers and rerolls",  "openGrowth",      true,  600, ImproveMasksAndRobots},
        {"goes on trial",        "openGrowth",      true,  1800, FightTrials},
    };
    // clang-format on
    return habits;
}
