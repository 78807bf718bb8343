/*
 * Defines one object for each entry of FAMILIES and resets them through the same list, then
 * refreshes the strength.
 */
#include "store/changes.h"
#include "store/upkeep/families.h"
#include "store/upkeep/loading.h"

namespace DataHandler {

#define DEFINE(State, family) State family;
FAMILIES(DEFINE)
#undef DEFINE

void ResetAll() {
#define RESET(State, family) family = {};
    FAMILIES(RESET)
#undef RESET
    RefreshStrength();
}

}  // namespace DataHandler
