#pragma once

#include <memory>
#include <optional>
#include <string>

#include "data/records/system_data.h"
#include "server/tables/server_tables.h"

// Every master table of the game, made from the designers' files.
class MasterTables {
public:
    // On failure `error` lists the mistakes and their locations.
    static std::optional<MasterTables> Load(const std::string& folder, DateTime now, std::string& error);

    const nSystemData& Data() const { return data_; }
    const ServerTables& ServerData() const { return serverData_; }
    const dArea& Stage(int id) const;  // Returns the next stage, or the last one, if there is no such id.
    int StageNumber(int id) const;     // The number of Stage(id), counted through all areas from 1.
    // Returns whether players can reach a stage of this id. There are as many areas of fifty stages as the
    // table has rows, so most stages have no row of their own and use the last one.
    bool HasStage(int id) const;
    const std::string& JsonText() const { return jsonText_; }  // What clients get.
    DateTime Day() const { return day_; }                      // The date that "day" means in the tables.

    // Reads a text like "Currency, FreeGems, 100; Box, 1, 5", with the names from the tables.
    std::optional<std::vector<nReward>> ReadGoods(const std::string& text, std::string& error) const;

    // Reads the files again if a new day has begun, as words such as "month" then mean other dates.
    void BeginDay(DateTime now);

    // Returns the tables for the month of that day, for the rewards of events that have ended since.
    const MasterTables& AtDate(DateTime day) const;

private:
    nSystemData data_;
    ServerTables serverData_;
    std::string jsonText_;
    std::string folder_;
    DateTime day_;
    mutable std::shared_ptr<const MasterTables> pastTables_;  // The past month that was requested last.
};
