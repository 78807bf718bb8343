#pragma once

struct Exchange;

// Shows the player why a request has failed: by the game's error code, else by the HTTP status or the kind of
// the network error.
namespace ServerErrors {

void Tell(const Exchange& failed);  // stops the client after a fatal error

}  // namespace ServerErrors
