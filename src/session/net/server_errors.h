#pragma once

struct RequestState;

// Shows the player why a request has failed: by the game's error code if there is one, otherwise by the HTTP
// status or the kind of failure.
namespace ServerErrors {

void ShowError(const RequestState& failed);  // After a fatal error, the client sends no more requests.

}  // namespace ServerErrors
