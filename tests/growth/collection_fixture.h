#pragma once

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "server/goods.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"
#include "ui/kit/widgets/selectable_list.h"

// Helpers for the screens of skills and pets, which both have tiles, slots and an enhance button.
class CollectionFixture : public PlayerFixture {
protected:
    void PressTile(int id) { Press(TileOf(id)); }
    void PressSlot(int slot) { Press("team/slots/slot" + std::to_string(slot)); }
    void ReleaseSlot(int slot) { Press("releases/release" + std::to_string(slot)); }
    void HoldEnhance(double seconds) {
        Do("hold collection/detail/buttons/enhance " + std::to_string(seconds));
        Run(0.3);
    }
    void ExpectHelpFits(const std::string& screen, const std::string& viewName) {
        bool open = false;
        ExpectViewFits(viewName, [&] {
            if (open) Back();  // Closes the help, to open it in the next language.
            open = true;
            Tap(screen + "/head/helpButton");
        });
        Back();
    }

    static std::string TileOf(int id) { return "collection/shelf/content/cell" + std::to_string(id - 1); }
    static bool HasButton(const std::string& name) { return Seen("collection/detail/buttons/" + name); }
    // Returns all visible texts below the objects at this path, each followed by " | ".
    static std::string TextsBelow(std::string_view path) {
        std::string texts;
        for (Object* found : World::FindAll(path))
            for (Label* label : found->GetAll<Label>(false))
                if (label->object->IsActive() && !label->Text().empty()) texts += label->Text() + " | ";
        return texts;
    }
};
