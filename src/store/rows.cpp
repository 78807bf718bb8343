#include "store/rows.h"

#include <set>

#include "engine/base/log.h"

void LogMissingRow(const char* table, long long id) {
    static std::set<std::pair<const char*, long long>> logged;
    if (logged.emplace(table, id).second) Log::Warning("The store has no {} {}", table, id);
}
