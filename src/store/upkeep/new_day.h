#pragma once

struct nPlayData;
struct nSystemData;

// What a new day refills.
namespace DataHandler {

// What has begun since the store's day: however long ago, and whatever was shown meanwhile. A week or a month
// begins with a day. Each is told once.
struct NewTimes {
    bool day = false, week = false, month = false;
};
NewTimes BeginNewDay();
void TakeDayRefills(const nPlayData& server);  // tickets and days of attendance, which only the server knows

// Events, their banners, boards, passes and offers run by the month: a game that stays open needs the next
// ones.
bool EventsAreOver();
void TakeNewEvents(const nSystemData& tables, const nPlayData& server);

}  // namespace DataHandler
