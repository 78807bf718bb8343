/*
 * Keeps one row for each player: the device that plays, the device that saved last, and the time
 * from which the playing device's files count.
 */
#include "server/devices.h"

#include "server/database.h"

void Devices::SignIn(Database& database, int64_t player, std::string_view device, DateTime now) {
    // If B signs in after A has saved, B's files count from `now`. If A returns before NoteSave
    // has recorded B, A gets 0 and all its files count; otherwise they count from its return. When
    // the same device signs in again, the last WHERE leaves the row and its time untouched.
    database.Run(R"(INSERT INTO player_devices (player, device, saved_by, files_count_since)
                    VALUES (?, ?, ?, 0)
                    ON CONFLICT (player) DO UPDATE
                    SET device = excluded.device,
                        files_count_since = CASE saved_by WHEN excluded.device THEN 0 ELSE ? END
                    WHERE device <> excluded.device)",
                 {player, device, device, now.Ticks()});
}

bool Devices::Plays(Database& database, int64_t player, std::string_view device) {
    const auto rows = database.Run("SELECT device FROM player_devices WHERE player = ?", {player});
    return !rows.empty() && rows[0].Text(0) == device;
}

void Devices::NoteSave(Database& database, int64_t player) {
    database.Run("UPDATE player_devices SET saved_by = device WHERE player = ? AND saved_by <> device",
                 {player});
}

DateTime Devices::FilesCountSince(Database& database, int64_t player, DateTime now) {
    const auto rows = database.Run("SELECT files_count_since FROM player_devices WHERE player = ?", {player});
    const DateTime since(rows.empty() ? 0 : rows[0].Number(0));
    return since <= now ? since : DateTime();  // the machine's clock was ahead then
}
