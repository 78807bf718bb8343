#pragma once

#include <functional>
#include <map>
#include <string>

#include "data/records/event_image.h"
#include "engine/draw/sprite.h"
#include "ui/kit/singleton.h"

// Downloads the pictures of events and caches them on the device until the server has newer ones. No screen
// uses it yet.
class EventImages : public Singleton<EventImages> {
public:
    static inline std::string folder = "events";  // The cache folder.

    // Fetches the list of pictures. `force` does so even if the last fetch is still running or has failed.
    void Update(bool force);
    // Calls `onLoaded` at once if the picture is cached. If it isn't, or the server has another version of
    // it, downloads the picture and calls `onLoaded` when it has arrived.
    void RequestImage(const std::string& name, std::function<void(const SpriteRef&)> onLoaded);

private:
    Routine LoadList();
    Routine LoadImage(std::string name, std::function<void(const SpriteRef&)> onLoaded);
    bool IsCurrent(const std::string& name) const;
    void ShowCached(const std::string& name, const std::function<void(const SpriteRef&)>& onLoaded,
                    bool reload);

    bool waitingForList_ = false;  // True from the start of a fetch until a list has arrived.
    std::map<std::string, dImageInfo> list_;
    std::map<std::string, SpriteRef> images_;
};
