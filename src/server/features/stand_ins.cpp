#include "server/features/stand_ins.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/rules/game_calendar.h"
#include "server/features/arcade.h"
#include "server/features/arena.h"
#include "server/features/guild/stand_in_guilds.h"
#include "server/goods.h"
#include "server/new_player.h"
#include "server/player_store.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int Whole = 1'000'000;

Player MadeUp(const Call& call, const StandIn& row) {
    const bool taken = call.cards.NameIsTaken(call.server, row.name);
    Player player;
    player.play.playUser =
        cPlayData{.server = call.server,
                  .userCode = call.cards.FreeCode(call.server),
                  .playerName = taken ? call.cards.FreeName(call.server, call.dice) : row.name,
                  .playerIcon = row.icon,
                  .curStage = 101,
                  .weapon = row.weapon,
                  .lastTime = call.now};
    Complete(player, call.tables, call.now);
    player.play.playCostumeInfo = cPlayCostume{row.outfit, row.weaponLook};
    cPlayData& user = *player.play.playUser;
    Grant(player, GoodsType::Weapon, row.weapon, 1);
    for (int& piece : user.armorPresets[0]) {
        Grant(player, GoodsType::Armor, row.armor, 1);
        piece = player.armorsGranted;
    }
    for (size_t place = 0; place < row.pets.size(); place++) {
        Grant(player, GoodsType::Pet, row.pets[place], 1);
        user.petPresets[0].at(place) = row.pets[place];
    }
    for (size_t place = 0; place < row.skills.size(); place++) {
        const bool active = place < dConst::PresetSkillActiveLen;
        Grant(player, active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill, row.skills[place], 1);
        user.skillPresets[0].at(place) = row.skills[place];
    }
    player.news = {};
    return player;
}

// Returns half of the levels whose monsters are no tougher than those of his stage, as tickets are few.
int LevelsWon(const dDungeonInfo& dungeon, const dArea& stage) {
    if (stage.id < dungeon.openStage) return 0;
    const auto weak = [&stage](const nDiffRew& level) { return level.monDef <= stage.def; };
    return int(std::ranges::count_if(dungeon.diffs, weak) + 1) / 2;
}

void WinDungeons(nPlayData& play, const nSystemData& tables, const dArea& stage) {
    constexpr std::pair<std::optional<dDungeonInfo> nSystemData::*,
                        std::optional<cPlayerDungeonInfo> nPlayData::*>
        dungeons[] = {{&nSystemData::sysDgGold, &nPlayData::playDgGold},
                      {&nSystemData::sysDgReinStone, &nPlayData::playDgReinStone},
                      {&nSystemData::sysDgPet, &nPlayData::playDgPet},
                      {&nSystemData::sysDgAwakenStone, &nPlayData::playDgAwakenStone},
                      {&nSystemData::sysDgRelic, &nPlayData::playDgRelic},
                      {&nSystemData::sysDgAwaken, &nPlayData::playDgAwaken}};
    for (const auto& [row, record] : dungeons)
        if (tables.*row) (play.*record)->lv = 1 + LevelsWon(*(tables.*row), stage);
}

// Gives him what a sensible player has at that stage. `count` is the stage's number through all areas. No
// level needs an awakening.
void Train(nPlayData& play, const nSystemData& tables, const dArea& stage, int count) {
    WinDungeons(play, tables, stage);
    const auto raise = [](auto& rows, auto level, int reached) {
        for (auto& row : *rows)
            if (row.have) row.*level = std::max(reached, 1);
    };
    raise(play.playGearWeapon, &nIdLvInfo::lv, std::min(count / 4, 100));
    raise(play.playPet, &nIdLvInfo::lv, std::min(count / 20, 20));
    raise(play.playCharSkillActive, &cSkill::level, std::min(count / 20, 10));
    raise(play.playCharSkillPassive, &cSkill::level, std::min(count / 20, 10));
    if (stage.id >= tables.constData->makeupOpenStage) play.playMakeup->lv = std::min(count / 20, 100);
    if (stage.id >= tables.sysDgRobot->front().openStage)
        play.playRobot->front() = {.type = 1, .lv = std::clamp(count / 40, 1, 15), .have = true};
}

// Returns the hero that others fight, with the skill levels that his page shows.
dPvpSpec FighterOf(const Player& player, const StandIn& row, const dArea& stage) {
    dPvpSpec hero{.playerIcon = row.icon,
                  .playerLv = player.play.playUser->playerLv,
                  .weaponView = row.weaponLook,
                  .costumeView = row.outfit,
                  .speed = Whole,
                  .move = Whole / 2,
                  .criticalPower = Whole / 2,
                  .criticalRate = 100'000,
                  .skillDamage = Whole,
                  .normalAtkDamage = 0,
                  .damageFinal = Whole,
                  .summonDamage = Whole,
                  .charAtk = stage.hp * row.attack / Whole,
                  .charHp = stage.atk * row.health / Whole,
                  .petMain = row.pets.empty() ? -1 : row.pets.front(),
                  .skillPreset = player.play.playUser->skillPresets[0]};
    for (size_t place = 0; place < hero.skillPreset.size(); place++) {
        const bool active = place < dConst::PresetSkillActiveLen;
        const auto& owned = active ? player.play.playCharSkillActive : player.play.playCharSkillPassive;
        const cSkill* skill = FindRow(owned, hero.skillPreset[place]);
        if (!skill) continue;
        hero.skillLv[place] = skill->level;
        hero.skillAwaken[place] = skill->awakenLevel;
    }
    return hero;
}

// Returns the score of a run against this season's boss. It differs from season to season, and rises until
// Thursday.
BigInt ArcadeScore(const Call& call, const dArea& stage) {
    constexpr int monstersWorth = 110, percentOnMonday = 50, percentPerDay = 17, widest = 15;
    const DateTime week = GameCalendar::Week(call.now);
    const int day = GameCalendar::DaysBetween(week, call.now);
    const int luck = int((call.card.player * 7 + week.DayOfYear()) % (2 * widest + 1)) - widest;
    const int percent = std::min(percentOnMonday + percentPerDay * day, 100);
    return stage.hp * monstersWorth * percent * (100 + luck) / 10'000;
}

void MoveOn(Call& call, const StandIn& row, int days) {
    const PlayerKey key{call.account, call.server};
    std::optional<Player> known = call.players.Load(key);
    Player player = known ? std::move(*known) : MadeUp(call, row);
    if (!known) call.players.Keep(key, player);
    call.draft = &player;
    call.card = *call.cards.Of(key);

    const auto grown = [days](float start, float perDay) { return int(start + perDay * float(days)); };
    const dConst& rules = *call.tables.Data().constData;
    const auto& stages = *call.tables.Data().sysArea;
    const int stage = std::clamp(grown(row.stage, row.stagePerDay), 1, int(stages.size()));
    cPlayData& user = *player.play.playUser;
    user.clearStage = user.curStage = stages[stage - 1].id;
    user.playerLv = std::min(grown(row.level, row.levelPerDay), rules.playerMaxLv);
    Train(player.play, call.tables.Data(), stages[stage - 1], stage);
    player.seenAt = call.now;
    const dPvpSpec hero = FighterOf(player, row, call.tables.Stage(user.clearStage));
    player.strength.atk = hero.charAtk;
    player.strength.hp = hero.charHp;
    player.strength.battlePower = hero.charAtk * 5 + hero.charHp;
    Arena::BookFighter(call, hero);
    Arena::BookPoints(call, grown(row.points, row.pointsPerDay));
    Arcade::BookScore(call, ArcadeScore(call, call.tables.Stage(user.clearStage)));
    call.players.Keep(key, player);
}

bool HasPlayers(const Call& call) {
    return !call.database
                .Run("SELECT 1 FROM player_cards WHERE server = ? AND stand_in = 0 LIMIT 1", {call.server})
                .empty();
}

}  // namespace

void StandIns::BeginDay(const Call& call) {
    const DateTime today = GameCalendar::Day(call.now);
    if (const auto done = days_.find(call.server); done != days_.end() && done->second >= today) return;
    Database::Transaction transaction(call.database);
    if (!HasPlayers(call)) return;
    const auto known =
        call.database.Run("SELECT begun_at, day FROM stand_in_days WHERE server = ?", {call.server});
    if (known.empty() || DateTime(known[0].Number(1)) < today) {
        const DateTime begun = known.empty() ? today : DateTime(known[0].Number(0));
        const int days = GameCalendar::DaysBetween(begun, today);
        Call own = call;
        for (int number = 1; const StandIn& row : call.tables.Own().standIns) {
            own.account = fmt::format("{}{}", PlayerKey::StandInMark, number++);
            MoveOn(own, row, days);
        }
        call.database.Run(R"(INSERT INTO stand_in_days (server, begun_at, day) VALUES (?, ?, ?)
                             ON CONFLICT (server) DO UPDATE SET day = excluded.day)",
                          {call.server, begun.Ticks(), today.Ticks()});
        transaction.Commit();
    }
    days_[call.server] = today;
}

void StandIns::BeginGuildDay(const Call& call) {
    constexpr int mostDays = 7;
    const DateTime today = GameCalendar::Day(call.now);
    if (const auto done = guildDays_.find(call.server); done != guildDays_.end() && done->second >= today)
        return;
    Database::Transaction transaction(call.database);
    for (const auto& row :
         call.database.Run("SELECT guild_day FROM stand_in_days WHERE server = ?", {call.server})) {
        const DateTime before(row.Number(0));
        if (before < today) {
            if (before == DateTime()) StandInGuilds::Found(call);
            const int days = GameCalendar::DaysBetween(before, today);
            StandInGuilds::BeginDay(call, before == DateTime() ? 1 : std::min(days, mostDays));
            call.database.Run("UPDATE stand_in_days SET guild_day = ? WHERE server = ?",
                              {today.Ticks(), call.server});
        }
        guildDays_[call.server] = today;
    }
    transaction.Commit();
}
