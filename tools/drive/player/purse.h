#pragma once

#include <map>
#include <string>

// What a player has, and by which deeds his gems came and went.
class Purse {
public:
    Purse() { Open(); }

    void Open();                    // what comes before isn't of his doing
    void Count(const char* deed);   // whatever has changed since the last look was its doing
    std::string TellGems();         // since this was last asked
    static std::string TellRest();  // of each currency and ticket

private:
    struct Sums {
        int gained = 0, spent = 0;
    };
    int gems_ = 0;
    std::map<std::string, Sums> deeds_;
};
