#pragma once

struct Exchange;

// What the player sees of a request that failed: by the game's code and, where there is none, by the HTTP
// status or by what went wrong on the way.
namespace ServerErrors {

void Tell(const Exchange& failed);  // a fatal error stops the client

}  // namespace ServerErrors
