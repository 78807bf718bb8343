#pragma once

#include "data/records/server_error.h"

// What the player sees of a game error, by its code and, where that is unknown, by the HTTP status.
namespace ServerErrors {

enum class Outcome {
    None,       // code 0
    Told,       // the player knows, or the screen deals with it
    Unknown,    // nothing was shown
    Fatal = -1  // the client is stopped; no callback follows
};
Outcome CheckError(int status, eErrorCode code, int httpStatus);

}  // namespace ServerErrors
