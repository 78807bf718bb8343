#pragma once

// How hits change a fighter's health.
enum class Protection {
    None,
    OnePoint,    // Each hit costs one point.
    Undying,     // Hits are shown and counted, but cost nothing.
    Untouchable  // Hits miss.
};
