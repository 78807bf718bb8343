#pragma once

struct nPlayData;
struct nSystemData;

// Starts a new day, week or month while the game is running.
namespace DataHandler {

// The periods that have begun since the last call of BeginNewDay. A new week or month is also a new day.
struct NewPeriods {
    bool day = false, week = false, month = false;
};
NewPeriods BeginNewDay();
// Stores the refilled tickets and the attendance of the new day, which only the server knows.
void ApplyDailyRefills(const nPlayData& server);

// Events change every month, with their banners, gift boards, passes and offers. A game that stays open
// replaces them when an event has ended.
bool HasEndedEvents();
void ApplyNewEvents(const nSystemData& tables, const nPlayData& server);

}  // namespace DataHandler
