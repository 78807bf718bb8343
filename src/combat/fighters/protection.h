#pragma once

// What a fighter's health does when it is hit.
enum class Protection {
    None,
    OnePoint,    // every hit costs one point
    Undying,     // hits are shown and counted, and cost nothing
    Untouchable  // they miss
};
