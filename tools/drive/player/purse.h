#pragma once

#include <map>
#include <string>

// Counts what a player owns, and by which activities he gained and spent gems.
class Purse {
public:
    Purse() { Open(); }

    void Open();                           // Ignores gems that came or went since the last Count.
    void Count(const char* activity);      // Adds to this activity what changed since the last call.
    std::string DescribeGemChanges();      // Describes the changes since it was last called.
    static std::string DescribeBalance();  // Describes what is left of each currency and ticket.

private:
    struct Totals {
        int gained = 0, spent = 0;
    };
    int gems_ = 0;
    std::map<std::string, Totals> activities_;
};
