#pragma once

#include "data/records/play_data.h"

// Tells the owner of each value of a player, by the table in owners.cpp. The start of the game, the answers
// to requests and the server's side of a save all join two copies by it.
namespace Owners {

// Which of the two copies was played on last.
enum class Newer {
    Device,
    Server,
    ServerInsists,  // not even what only grows is taken from the device
};

// `kept` is the server's copy, and takes from `device` what is the device's, with all that the server has
// booked since (`playLedger`). Parts that are missing stay.
void Merge(nPlayData& kept, nPlayData device, Newer newer);

// An answer's record, with what the device owns as the device holds it.
template <class Record>
Record KeepOwn(std::optional<Record> nPlayData::* part, Record answer, const Record& held) {
    nPlayData kept, device;
    kept.*part = std::move(answer);
    device.*part = held;
    Merge(kept, std::move(device), Newer::Device);
    return std::move(*(kept.*part));
}

// Every line that level points were spent on goes back to its first level, and the points are there again.
void ResetPoints(nPlayData& play);

// Such a state is an earlier one, whatever its date says.
bool IsBehind(const cPlayData& state, const cPlayData& other);

}  // namespace Owners
