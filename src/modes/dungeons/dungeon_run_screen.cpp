#include "modes/dungeons/dungeon_run_screen.h"

#include <algorithm>

#include "battle/battle_manager.h"
#include "battle/modes/dungeon_mode.h"
#include "core/localization_text.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "modes/dungeons/dungeon_entry.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "store/families/preset_session.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(DungeonRunScreen)

namespace {

using LocalizationText::GetText;

constexpr float AwakeningSeconds = 2;  // How long the awakening is shown before the reward.

const DungeonEntry* DungeonOf(const ScreenArguments& arguments) {
    return DungeonEntry::Of(static_cast<eBattleType>(arguments.number));
}

}  // namespace

std::string DungeonRunScreen::LockReason(const ScreenArguments& arguments) const {
    const DungeonEntry* dungeon = DungeonOf(arguments);
    if (!dungeon || BattleManager::Type() != eBattleType::Stage) return GetText("donot_changedg");
    return dungeon->EnterRefusal();
}

void DungeonRunScreen::Opened(const ScreenArguments& arguments) {
    const DungeonEntry* dungeon = DungeonOf(arguments);
    ForceClose();
    Screens::Open("BattlePresets", {.number = dungeon->State().useTotalPreset,
                                    .onSetsSelected = [this, dungeon](int loadout, const SetChoice& sets) {
                                        Play(dungeon, loadout, sets);
                                    }});
}

// However this ends, the stages continue and the hero wears his former equipment again.
Routine DungeonRunScreen::Play(const DungeonEntry* dungeon, int loadout, SetChoice sets) {
    for (GameScreen* screen : Screens::All()) screen->ForceClose();
    SaveService::StartSave();  // The server must know the stage that unlocked this dungeon.
    const float promisedBonus = dungeon->Bonus();  // The menu has shown it. The sets may bring less.
    PresetSession session;
    dungeon->SaveLoadout(loadout);
    BattleRun<DungeonMode> run;
    for (bool continues = true; continues;) {
        session.Equip(sets);  // The stages may have gone on before the server answered.
        run = BattleManager::Begin<DungeonMode>(dungeon->type, dungeon->NextLevel());
        const BattleResult result = co_await run->Result();
        if (result.IsAbandoned()) co_return;
        nDungeonTryInfo report = dungeon->MakeReport(result.IsWon(), loadout);
        report.bonus = std::max(report.bonus, promisedBonus);
        if (!result.IsWon()) session.End();  // After a defeat the stages continue at once.

        // A defeat changes nothing that the player could lose.
        Request request(*this, {.mustArrive = result.IsWon()});
        const auto answer = co_await request.Send(dungeon->endpoint, report);
        if (!answer) co_return;
        const std::vector<nGoods> goods = dungeon->HandleAnswer(report, *answer);
        request.Finish();
        if (!result.IsWon()) co_return;

        if (dungeon->type == eBattleType::AwakenDungeon) {
            run->ShowAwakening();
            co_await Seconds(AwakeningSeconds);
        }
        run->ShowReward(goods);
        continues = Hud::AutoNext() && !dungeon->IsTrial() && dungeon->EnterRefusal().empty();
    }
}
