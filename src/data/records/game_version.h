#pragma once

// The number by which a server knows which games understand it. Raise it with every change of a request, an
// answer or a table that an earlier game would misread: its player is then told to update.
inline constexpr int ProtocolVersion = 4;
