/*
 * Defines one global for each FAMILIES entry; a reset empties them all before the strength is
 * refreshed.
 */
#include "data/store/families.h"
#include "data/store/loading.h"
#include "data/store/strength.h"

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
