#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// Downloads the game's pictures, figures and sounds in groups. In the local implementation they are installed
// with the game, so each download completes at once.
class AssetCatalog {
public:
    virtual ~AssetCatalog() = default;
    // Selects the server to download from. A number below 0 selects the development server if none is
    // selected yet.
    virtual void SelectServer(int server) = 0;
    // Downloads the group with this label. Calls `onDone` on the main thread in a later frame, also after a
    // failure.
    virtual void Download(std::string label, std::function<void()> onDone) = 0;

    static std::unique_ptr<AssetCatalog> MakeLocal();
};
