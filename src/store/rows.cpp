/*
 * Logs a lookup's missing row the first time it happens and stays silent afterwards.
 */
#include "store/rows.h"

#include <set>

#include "engine/base/log.h"

// Kinds are told apart by address, not by text.
void LogMissingRow(const char* rowKind, long long key, const char* keyName) {
    static std::set<std::pair<const char*, long long>> logged;
    if (logged.emplace(rowKind, key).second)
        Log::Warning("The store has no {} with {} {}", rowKind, keyName, key);
}
