#pragma once

#include <string>
#include <vector>

#include "data/records/game_version.h"
#include "engine/base/date_time.h"

// Faults that the server makes on purpose, to test the client.

// A fault in the answers to one path. If several fit a request, the first that isn't used up counts.
// With a code, a status or a body, the request isn't carried out, unless the fault is `late`.
struct PathFault {
    std::string path;     // For example "user/save" or "Localization.xml". An empty one fits every request.
    int code = 0;         // The game error to answer with.
    int status = 0;       // The HTTP status; 0 is the one that belongs to the code, or 200.
    bool broken = false;  // Sends only half of the text.
    bool empty = false;   // Sends no text.
    bool drop = false;    // Closes the connection before the answer is complete.
    std::string body;     // The text to answer with.
    bool late = false;    // Carries the request out first, as if a proxy then replaced the answer.
    int times = -1;       // The number of requests that it affects; -1 is all.
};

struct ServerFaults {
    bool maintenance = false;  // Nobody can sign in, and active players must quit.
    bool notice = false;       // Announces maintenance.
    DateTime updateAt;         // The beginning of maintenance. Set by SetFaults: now, or in ten minutes.
    int versionMin = ProtocolVersion;  // The oldest version that is accepted.
    int versionMax = ProtocolVersion;  // Later versions use the development server.
    bool expireTokens = false;         // Refuses the current tokens until the clients renew them.
    int clockAhead = 0;                // Seconds by which the server's clock is ahead of this machine's.
    std::vector<PathFault> paths;
};
