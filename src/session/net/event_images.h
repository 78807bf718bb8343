#pragma once

#include <functional>
#include <map>
#include <string>

#include "data/records/event_image.h"
#include "engine/draw/sprite.h"
#include "ui/kit/lasting.h"

// Pictures of events, downloaded once and kept on the device until the bucket has a newer one.
class EventImages : public Lasting<EventImages> {
public:
    static inline std::string folder = "events";  // where they are kept

    void Update(bool force);  // forced: also while one is under way
    // `done` gets the kept picture at once, and again the new one where it has changed.
    void Ask(const std::string& name, std::function<void(const SpriteRef&)> done);

private:
    Routine LoadList();
    Routine LoadImage(std::string name, std::function<void(const SpriteRef&)> done);
    bool IsCurrent(const std::string& name) const;
    void Show(const std::string& name, const std::function<void(const SpriteRef&)>& done, bool again);

    bool updating_ = false;  // until a list was read
    std::map<std::string, dImageInfo> list_;
    std::map<std::string, SpriteRef> images_;
};
