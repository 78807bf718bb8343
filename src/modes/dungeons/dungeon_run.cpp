/*
 * Runs a visit to a dungeon as one routine: a fight, its report, the reward and perhaps the next
 * level. Each round asks the dungeon for its next level anew, so the answer must be taken in
 * before the loop repeats.
 */
#include "modes/dungeons/dungeon_run.h"

#include "battle/battle_manager.h"
#include "battle/modes/dungeon_mode.h"
#include "core/localization_text.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "modes/dungeons/dungeon_entry.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "store/families/player.h"
#include "store/families/preset_session.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(DungeonRun)

namespace {

using LocalizationText::GetText;

constexpr float AwakeningSeconds = 2;  // How long its window is shown before the reward.

const DungeonEntry* DungeonOf(const Opening& opening) {
    return DungeonEntry::Of(static_cast<eBattleType>(opening.number));
}

}  // namespace

// Opened uses the dungeon without a check, so a number without a dungeon must be refused here.
std::string DungeonRun::LockedText(const Opening& opening) const {
    const DungeonEntry* dungeon = DungeonOf(opening);
    if (!dungeon || BattleManager::Type() != eBattleType::Stage) return GetText("donot_changedg");
    return dungeon->WhyNotEntered();
}

void DungeonRun::Opened(const Opening& opening) {
    const DungeonEntry* dungeon = DungeonOf(opening);
    Shut();
    Screens::Open("BattlePresets", {.number = dungeon->Progress().useTotalPreset,
                                    .setsChosen = [this, dungeon](int loadout, const SetChoice& sets) {
                                        // Runs after Opened has returned. The pointer is still
                                        // valid then, because it leads into a static table.
                                        Play(dungeon, loadout, sets);
                                    }});
}

// However this ends, the stages continue and the hero wears his former equipment again.
Routine DungeonRun::Play(const DungeonEntry* dungeon, int loadout, SetChoice sets) {
    for (GameScreen* screen : Screens::All()) screen->Shut();
    SaveService::Now();  // The server must know the stage that unlocked this dungeon.
    // Local to the routine, so it is destroyed at each way out, including an early co_return.
    PresetSession session;
    session.Wear(sets);
    dungeon->RememberSet(loadout);
    BattleRun<DungeonMode> run;
    for (bool continues = true; continues;) {
        run = BattleManager::Begin<DungeonMode>(dungeon->type, dungeon->NextLevel());
        const BattleResult result = co_await run->Result();
        if (result.Left()) co_return;
        // Made before Take, while the next level is still the one just fought.
        const nDungeonTryInfo report = dungeon->Played(result.Won(), loadout);
        if (!result.Won()) session.End();  // The stages have begun already.

        Request request(*this);
        const auto answer = co_await request.Send(dungeon->path, report);
        if (!answer) co_return;
        const std::vector<nGoods> goods = dungeon->Take(report, *answer);
        // Finished here, because the request would otherwise last until the end of the round,
        // through the reward and the offer.
        request.Finish();
        if (!result.Won()) co_return;

        if (dungeon->type == eBattleType::AwakenDungeon) {
            run->ShowAwakening();
            co_await Seconds(AwakeningSeconds);
        }
        run->ShowReward(goods);
        // Asked after Take, so that the new level and tickets count. A trial ends after one
        // victory.
        continues = !dungeon->IsTrial() && dungeon->WhyNotEntered().empty();
        if (continues && !Hud::AutoNext()) continues = co_await run->OfferNextLevel({dungeon->ticket, 1, 1});
    }
}
