#include "battle/modes/dungeon_mode.h"

#include "assets/sounds.h"
#include "battle/battle_camera.h"
#include "battle/battle_manager.h"
#include "battle/battle_parts.h"
#include "battle/battle_tables.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/store/books.h"
#include "data/store/dungeons.h"
#include "engine/base/random.h"
#include "ui/main/hud.h"
#include "ui/screens/router.h"

void DungeonMode::SetBattleTypeDungeon(eBattleType type, ChosenDungeon& dungeon) {
    type_ = type;
    dungeon_ = &dungeon;
    battle_.SetMode(type, *this);
    DataHandler::DropSideBookKills();  // only the kills of this dungeon are booked at its end
}

void DungeonMode::DungeonStart(int level) {
    level_ = level;
    battle_.Pause(true);
    SetDungeonSetting(true);
    battle_.combat.skills.LoadPreset();
    ShowWave();
    battle_.hud.SetRetry(battle_.bRetry);
    dungeon_->OnOffBtnDungeonOut(false);
    battle_.flow.Play(StageFlow::DungeonArea);
}

void DungeonMode::SetDungeonSetting(bool starting) {
    const dDungeonInfo* info = DataHandler::GetDungeonRow(type_);
    battle_.clock.Start(info ? info->timeOut : 0);
    OneSecond(battle_.clock.iStageTimeLeft);
    if (starting) battle_.flow.BeginWaves(info ? info->wave : 1);
}

void DungeonMode::OneSecond(int left) {
    battle_.hud.ShowTime(left);
}

void DungeonMode::Prepare() {
    const Battle::Kind& kind = Battle::KindOf(type_);
    battle_.background.SetBg(dungeon_->GetDungeonBg(), type_);
    const Vec2 home{Dice().Float(kind.heroMin.x, kind.heroMax.x),
                    Dice().Float(kind.heroMin.y, kind.heroMax.y)};
    battle_.flow.SetFieldWidth(kind.halfWidth);
    battle_.qzChar.MoveTo(home);
    BattleCamera::JumpTo(home);
    dungeon_->ActiveDugeonObject(type_, true);
    SetDungeonSetting(false);
    dungeon_->InitMonDungeon(battle_.monsters);
    Sounds::PlayMusic(static_cast<int>(kind.music));
}

void DungeonMode::SummonWave() {
    const int wave = battle_.flow.iWave;
    dungeon_->SummonMonDungeon(SettingDungeonStat(type_, level_, wave), wave, battle_.monsters.NewWave());
    battle_.monsters.SendWave();
    if (wave == 1) dungeon_->OnOffBtnDungeonOut(true);
}

void DungeonMode::ShowWave() {
    battle_.hud.ShowTitle(
        FormatString::StringFormat(LocalizationText::GetText(Battle::KindOf(type_).title), level_));
    battle_.hud.waves.Show(battle_.flow.iWave, battle_.flow.iTotalWave, false);
}

void DungeonMode::EnemyDied(Rank, int monsterId, Vec3) {
    DataHandler::CountSideBookKill(monsterId);
    dungeon_->CheckDgGimmick();
}

void DungeonMode::Won() {
    DataHandler::KeepSideBookKills();
    battle_.flow.Queue(0);
    Router::BattleEnded();
    battle_.flow.Say();
    if (!dungeon_->GoesOn()) battle_.flow.Play(StageFlow::ChangeArea);
    dungeon_->GetSuccessOrFail(true);
}

void DungeonMode::Lost() {
    battle_.SetMode(eBattleType::Stage, battle_.stage);
    Hud::SetItems(HudLayouts::LobbyItems);
    battle_.flow.bChangeArea = true;
    dungeon_->GetSuccessOrFail(false);
    battle_.flow.Defeat();
}
