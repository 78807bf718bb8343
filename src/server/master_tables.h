#pragma once

#include <string>

#include "data/records/system_data.h"

// Every master table of the game, read once from the designers' files.
class MasterTables {
public:
    // Reads all tables below `folder`. On failure `error` names each broken place.
    static std::optional<MasterTables> Load(const std::string& folder, std::string& error);

    const nSystemData& Data() const { return data_; }
    const std::string& Text() const { return text_; }  // as it travels

private:
    nSystemData data_;
    std::string text_;
};
