#pragma once

#include "store/families/presets.h"

// The sets that the hero wears for a battle. His own are remembered once and come back when it ends or goes;
// meanwhile they are the ones that are saved, so a game that is closed in mid-battle begins with them too.
class PresetSession {
public:
    enum class Skills { Switched, Kept };  // a night's run picks its skills itself

    PresetSession() = default;
    PresetSession(const PresetSession&) = delete;
    ~PresetSession() { End(); }

    void Wear(SetChoice sets, Skills skills = Skills::Switched);  // again for a next battle, if it likes
    void End();

private:
    bool remembers_ = false;
};
