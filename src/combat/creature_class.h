#pragma once

// What a fighter is. Those below 0 are heroes.
enum class eCreatureClass {
    charEnemy = -2,
    character = -1,
    normal = 0,
    elite = 1,
    boss = 2,
    bigboss = 3,
    summon = 10
};
