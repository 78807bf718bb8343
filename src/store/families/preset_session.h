#pragma once

#include "store/families/presets.h"

// Equips other sets for a battle. The player's sets are equipped again when the session ends or is destroyed.
// Saves contain the player's sets all the time, so they are also there after a game that was closed during
// the battle.
class PresetSession {
public:
    // Whether Equip also changes the skill set. Horde Night keeps it, because its skills come from cards.
    enum class Skills { Switched, Kept };

    PresetSession() = default;
    PresetSession(const PresetSession&) = delete;
    ~PresetSession() { End(); }

    // Can be called again for another battle.
    void Equip(SetChoice sets, Skills skills = Skills::Switched);
    void End();
    // Equips the player's sets because the stages go on, although the session hasn't ended yet.
    static void Interrupt();

private:
    bool hasReplacedSets_ = false;
};
