#pragma once

// The version of the protocol between client and server. Increase it with every change of a request, an
// answer or a table that earlier clients would misread. Their players are then asked to update the game.
inline constexpr int ProtocolVersion = 5;
