#pragma once

#include <string>
#include <vector>

#include "data/records/game_version.h"
#include "engine/base/fields.h"

// What the server does wrong on purpose, so that the client can be tried against it.

// One path's trouble. Of several that fit, the first that isn't used up acts.
struct PathFault {
    std::string path;     // "user/save", "Localization.xml"; empty: every request
    int code = 0;         // answers this game error
    int status = 0;       // with this HTTP status; 0: the one that belongs to the code
    float delay = 0;      // real seconds before the answer
    bool broken = false;  // half of the answer's text
    bool empty = false;   // no text at all
    bool drop = false;    // the connection ends in the middle
    std::string body;     // this text as the answer, with `status`
    int times = -1;       // how many requests it spoils; -1: all
    FIELDS(path, code, status, delay, broken, empty, drop, body, times)
};

struct ServerFaults {
    bool maintenance = false;          // on: nobody can sign in, and those who play are told
    bool notice = false;               // maintenance is announced
    DateTime updateAt;                 // when it begins; left out: now, or ten minutes after the notice
    int versionMin = ProtocolVersion;  // the accepted builds of the client
    int versionMax = ProtocolVersion;
    bool expireTokens = false;  // every token known by now is refused until the player signs in again
    int clockAhead = 0;         // seconds that the server's time is ahead of this machine's
    std::vector<PathFault> paths;
    FIELDS(maintenance, notice, updateAt, versionMin, versionMax, expireTokens, clockAhead, paths)
};
