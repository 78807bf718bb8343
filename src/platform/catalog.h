#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// Fetches the game's pictures, figures and sounds, group by group. The local one has them beside the game, so
// every download is over at once.
class Catalog {
public:
    virtual ~Catalog() = default;
    virtual void Choose(int server) = 0;  // where to fetch from; below 0: the development server, if none yet
    // Calls `done` on the main thread in a later frame, also after a failure.
    virtual void Download(std::string label, std::function<void()> done) = 0;

    static std::unique_ptr<Catalog> MakeLocal();
};
