#pragma once

struct nPlayData;
struct nSystemData;

// What a new day refills.
namespace DataHandler {

// True, once, where a day has begun since the store's: however long ago, and whatever was shown meanwhile.
bool BeginNewDay();
void TakeDayRefills(const nPlayData& server);  // tickets and days of attendance, which only the server knows

// Events, their banners, boards, passes and offers run by the month: a game that stays open needs the next
// ones.
bool EventsAreOver();
void TakeNewEvents(const nSystemData& tables, const nPlayData& server);

}  // namespace DataHandler
