#pragma once

struct nPlayData;

// What a new day refills.
namespace DataHandler {

// True, once, where a day has begun since the store's: however long ago, and whatever was shown meanwhile.
bool BeginNewDay();
void TakeDayRefills(const nPlayData& server);  // tickets and days of attendance, which only the server knows

}  // namespace DataHandler
