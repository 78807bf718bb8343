#pragma once

struct nPlayData;
struct nSystemData;

// Starts a new day while the game is running.
namespace DataHandler {

// Resets what starts again each day. Returns false if no day has begun since the last call.
bool BeginNewDay();
// Stores the refilled tickets and the attendance of the new day, which only the server knows.
void ApplyDailyRefills(const nPlayData& server);

// Events change every month, with their banners, gift boards, passes and offers. A game that stays open
// replaces them when an event has ended.
bool HasEndedEvents();
void ApplyNewEvents(const nSystemData& tables, const nPlayData& server);

}  // namespace DataHandler
