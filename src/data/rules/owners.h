#pragma once

#include "data/records/play_data.h"

// Merges two copies of a player. The table in owners.cpp says for each value whether the server or the device
// owns it. The game uses this when it starts and when an answer arrives, and the server when it gets a save.
namespace Owners {

// Which copy is newer.
enum class NewerCopy {
    Device,
    Server,
    OnlyServer,  // Ignores even the larger values of the device.
};

// Changes `kept`, the server's copy. If `device` is newer, the values that the device owns are taken from it,
// with the server's later changes of them (`playLedger`). Records that `device` lacks stay as they are.
void Merge(nPlayData& kept, nPlayData device, NewerCopy newer);

// Returns a record of an answer, but with the device's own values from `current`.
template <class Record>
Record KeepDeviceValues(std::optional<Record> nPlayData::* record, Record answer, const Record& current) {
    nPlayData kept, device;
    kept.*record = std::move(answer);
    device.*record = current;
    Merge(kept, std::move(device), NewerCopy::Device);
    return std::move(*(kept.*record));
}

// Sets all stats that level points have bought to their first level, and gives the points back.
void ResetPoints(nPlayData& play);

// Returns true if `state` is certainly older than `other`, whatever the dates say.
bool IsBehind(const cPlayData& state, const cPlayData& other);

}  // namespace Owners
