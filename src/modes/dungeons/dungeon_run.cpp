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

constexpr float AwakeningSeconds = 2;  // until its window makes room for the reward's

const DungeonEntry* DungeonOf(const Opening& opening) {
    return DungeonEntry::Of(static_cast<eBattleType>(opening.number));
}

}  // namespace

std::string DungeonRun::LockedText(const Opening& opening) const {
    const DungeonEntry* dungeon = DungeonOf(opening);
    if (!dungeon || BattleManager::Type() != eBattleType::Stage) return GetText("donot_changedg");
    return dungeon->WhyNotEntered();
}

void DungeonRun::Opened(const Opening& opening) {
    const DungeonEntry* dungeon = DungeonOf(opening);
    Shut();
    Screens::Open("BattlePresets", {.number = dungeon->Progress().useTotalPreset,
                                    .setsChosen = [this, dungeon](int fullSet, const SetChoice& sets) {
                                        Play(dungeon, fullSet, sets);
                                    }});
}

// However this ends, the stages go on and the hero wears his own sets again.
Routine DungeonRun::Play(const DungeonEntry* dungeon, int fullSet, SetChoice sets) {
    for (GameScreen* screen : Screens::All()) screen->Shut();
    SaveService::Now();  // the server may not have heard of the stage that opens this dungeon
    PresetSession session;
    session.Wear(sets);
    dungeon->RememberSet(fullSet);
    BattleRun<DungeonMode> run;
    for (bool goesOn = true; goesOn;) {
        run = BattleManager::Begin<DungeonMode>(dungeon->type, dungeon->NextLevel());
        const BattleResult result = co_await run->Result();
        if (result.Left()) co_return;
        const nDungeonTryInfo report = dungeon->Played(result.Won(), fullSet);
        if (!result.Won()) session.End();  // the stages have begun already

        Request request(*this);
        const auto answer = co_await request.Send(dungeon->path, report);
        if (!answer) co_return;
        const std::vector<nGoods> goods = dungeon->Take(report, *answer);
        request.Finish();
        if (!result.Won()) co_return;

        if (dungeon->type == eBattleType::AwakenDungeon) {
            run->ShowAwakening();
            co_await Seconds(AwakeningSeconds);
        }
        run->ShowReward(goods);
        goesOn = !dungeon->IsTrial() && dungeon->WhyNotEntered().empty();
        if (goesOn && !Hud::AutoNext()) goesOn = co_await run->OfferNextLevel({dungeon->ticket, 1, 1});
    }
}
