#include "server/features/stand_ins.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "data/rules/damage_rules.h"
#include "data/rules/game_calendar.h"
#include "data/rules/rates.h"
#include "server/features/arcade.h"
#include "server/features/arena.h"
#include "server/features/dungeons.h"
#include "server/features/guild/stand_in_guilds.h"
#include "server/goods.h"
#include "server/new_player.h"
#include "server/player_store.h"
#include "server/tables/master_tables.h"

namespace {

const UsualHero& UsualHeroAt(const Call& call, int stageNumber) {
    const std::vector<UsualHero>& heroes = call.tables.ServerData().usualHeroes;
    return heroes.at(size_t(std::clamp(stageNumber, 1, int(heroes.size())) - 1));
}

// Returns the average damage of the hero that players usually have at this stage.
double UsualHit(const Call& call, int stageNumber) {
    const dArea& stage = call.tables.Data().sysArea->at(size_t(stageNumber - 1));
    return stage.hp.ToDouble() * UsualHeroAt(call, stageNumber).hit / FullRate;
}

Player MakeStandIn(const Call& call, const StandIn& row) {
    const bool nameTaken = call.cards.IsNameTaken(call.server, row.name);
    Player player;
    player.play.playUser =
        cPlayData{.server = call.server,
                  .userCode = call.cards.GenerateCode(call.server),
                  .playerName = nameTaken ? call.cards.GenerateName(call.server, call.random) : row.name,
                  .playerIcon = row.icon,
                  .curStage = 101,
                  .lastTime = call.now};
    CompletePlayer(player, call.tables, call.now);
    player.play.playCostumeInfo = cPlayCostume{row.outfit, row.weaponLook};
    cPlayData& user = *player.play.playUser;
    for (size_t slot = 0; slot < row.pets.size(); slot++) {
        Grant(player, GoodsType::Pet, row.pets[slot], 1);
        user.petPresets[0].at(slot) = row.pets[slot];
    }
    for (size_t slot = 0; slot < row.skills.size(); slot++) {
        const bool active = slot < dConst::PresetSkillActiveLen;
        Grant(player, active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill, row.skills[slot], 1);
        user.skillPresets[0].at(slot) = row.skills[slot];
    }
    return player;
}

// Returns the stage that a stand-in reaches today. It depends on the best real player's stage: some stand-ins
// are far behind him and some ahead. It is never lower than before.
int StageToday(const StandIn& row, int bestStage, int earlierStage) {
    const int stageByBest = int(double(bestStage) * row.share / FullRate) + row.ahead;
    return std::max({row.stage, stageByBest, earlierStage});
}

// Gives the player the usual weapon and armor, and keeps better ones.
void EquipUsualGear(Player& player, const UsualHero& usual) {
    cPlayData& user = *player.play.playUser;
    user.weapon = std::max(user.weapon, usual.weapon);
    if (!Owns(player, GoodsType::Weapon, user.weapon)) Grant(player, GoodsType::Weapon, user.weapon, 1);
    int part = GoodsType::ArmorCap;
    for (int& worn : user.armorPresets[0]) {
        std::vector<cArmor>& pieces = ArmorOf(player, part);
        if (pieces.empty() || pieces.front().lv < usual.armor) {
            pieces.clear();
            Grant(player, part, usual.armor, 1);
        }
        worn = pieces.front().id;
        part++;
    }
}

// Returns how many levels of a dungeon the player has won: half of those whose monsters are no tougher than
// the stage's, because tickets are few.
int LevelsWon(const dDungeonInfo& dungeon, const dArea& stage) {
    if (stage.id < dungeon.openStage) return 0;
    const auto weak = [&stage](const nDiffRew& level) { return level.monDef <= stage.def; };
    return int(std::ranges::count_if(dungeon.diffs, weak) + 1) / 2;
}

void WinDungeons(nPlayData& play, const nSystemData& tables, const dArea& stage) {
    for (const Dungeons::Kind& dungeon : Dungeons::Kinds())
        if (const auto& row = tables.*dungeon.row) (play.*dungeon.play)->lv = 1 + LevelsWon(*row, stage);
}

// Gives the player the levels that a sensible player has at this stage. `stageNumber` counts through all
// areas. Only skills are awakened, once every ten levels.
void Train(nPlayData& play, const nSystemData& tables, const dArea& stage, int stageNumber) {
    WinDungeons(play, tables, stage);
    const auto raise = [](auto& rows, auto level, int reached) {
        for (auto& row : *rows)
            if (row.have) row.*level = std::max(reached, 1);
    };
    raise(play.playGearWeapon, &nIdLvInfo::lv, std::min(stageNumber / 7, 100));
    raise(play.playPet, &nIdLvInfo::lv, std::min(stageNumber / 20, 20));
    constexpr int perAwakening = 10;
    for (auto* skills : {&play.playCharSkillActive, &play.playCharSkillPassive}) {
        const int level = stageNumber / (skills == &play.playCharSkillActive ? 12 : 24);
        raise(*skills, &cSkill::level, std::min(level, 100));
        raise(*skills, &cSkill::awakenLevel, (level - 1) / perAwakening + 1);
    }
    if (stage.id >= tables.constData->makeupOpenStage) play.playMakeup->lv = std::min(stageNumber / 8, 100);
    if (stage.id >= tables.sysDgRobot->front().openStage)
        play.playRobot->front() = {.type = 1, .lv = std::clamp(stageNumber / 40, 1, 15), .have = true};
}

// The best real player of a server, whom its stand-ins follow.
struct BestPlayer {
    int stage = 0;        // Counts through all areas.
    double strength = 1;  // 1 is as strong as the usual hero of his stage.
};

// Returns nothing if there is no real player.
std::optional<BestPlayer> FindBestPlayer(const Call& call) {
    const Database::Row best = call.database.Run(
        "SELECT COUNT(*), MAX(stage) FROM player_cards WHERE server = ? AND stand_in = 0", {call.server})[0];
    if (best.Number(0) == 0) return {};
    constexpr double minStrength = 0.3, maxStrength = 1e6;
    BestPlayer bestPlayer;
    if (best.Number(1) > 0) bestPlayer.stage = call.tables.StageNumber(int(best.Number(1)));
    // The column `place` sorts heroes by stage, so this finds the one on the highest stage.
    for (const Database::Row& row : call.database.Run(
             R"(SELECT player, arena_fighters.stage FROM arena_fighters JOIN player_cards USING (player)
                WHERE arena_fighters.server = ? AND stand_in = 0 ORDER BY place DESC LIMIT 1)",
             {call.server}))
        bestPlayer.strength = std::clamp(DamageRules::AverageHit(*Arena::FighterOf(call, row.Number(0))) /
                                             UsualHit(call, int(row.Number(1))),
                                         minStrength, maxStrength);
    return bestPlayer;
}

// Returns the stand-in's hero, as others fight him in the arena. `hit` is his average damage.
dPvpSpec HeroOf(const Player& player, const StandIn& row, const UsualHero& usual, double hit) {
    dPvpSpec hero{.playerIcon = row.icon,
                  .playerLv = player.play.playUser->playerLv,
                  .weaponView = row.weaponLook,
                  .costumeView = row.outfit,
                  .pierce = usual.pierce,
                  .speed = FullRate,
                  .move = FullRate,
                  .criticalPower = float(usual.criticalDamage),
                  .criticalRate = usual.criticalRate,
                  .skillDamage = float(usual.skillDamage),
                  .normalAtkDamage = 0,
                  .damageFinal = usual.finalDamage,
                  .summonDamage = FullRate,
                  .charAtk = 1,
                  .charDef = usual.defence,
                  .petMain = row.pets.empty() ? -1 : row.pets.front(),
                  .skillPreset = player.play.playUser->skillPresets[0]};
    for (size_t slot = 0; slot < hero.skillPreset.size(); slot++) {
        const bool active = slot < dConst::PresetSkillActiveLen;
        const auto& owned = active ? player.play.playCharSkillActive : player.play.playCharSkillPassive;
        const cSkill* skill = FindRow(owned, hero.skillPreset[slot]);
        if (!skill) continue;
        hero.skillLv[slot] = skill->level;
        hero.skillAwaken[slot] = skill->awakenLevel;
    }
    const double hitOfOne = DamageRules::AverageHit(hero);  // The average damage with an attack of 1.
    hero.charAtk = std::max(BigInt(hit / hitOfOne), BigInt(1));
    hero.charHp = hero.charAtk * usual.health / FullRate;
    return hero;
}

// Returns the score of a run against this season's boss. The score of an equally strong hero differs from
// season to season, and rises until Thursday.
BigInt ArcadeScore(const Call& call, const dPvpSpec& hero) {
    constexpr int hits = 330, percentOnMonday = 25, percentPerDay = 5, maxLuck = 15;
    const DateTime week = GameCalendar::WeekStart(call.now);
    const int day = GameCalendar::DaysBetween(week, call.now);
    const int luck = int((call.card.player * 7 + week.DayOfYear()) % (2 * maxLuck + 1)) - maxLuck;
    const int percent = percentOnMonday + percentPerDay * std::min(day, 3);
    return BigInt(DamageRules::AverageHit(hero) * hits) * percent * (100 + luck) / 10'000;
}

void UpdateStandIn(Call& call, const StandIn& row, int ageInDays, const BestPlayer& bestPlayer) {
    const PlayerKey key{call.account, call.server};
    std::optional<Player> stored = call.players.Load(key);
    Player player = stored ? std::move(*stored) : MakeStandIn(call, row);
    if (!stored) call.players.Save(key, player);
    call.loadedPlayer = &player;
    call.card = *call.cards.CardOf(key);

    const nSystemData& tables = call.tables.Data();
    const auto& stages = *tables.sysArea;
    cPlayData& user = *player.play.playUser;
    const int stageNumber = std::min(
        StageToday(row, bestPlayer.stage, call.tables.StageNumber(user.clearStage)), int(stages.size()));
    const dArea& stage = stages[stageNumber - 1];
    const UsualHero& usual = UsualHeroAt(call, stageNumber);
    user.clearStage = user.curStage = stage.id;
    user.playerLv = std::clamp(usual.level, user.playerLv, tables.constData->playerMaxLv);
    EquipUsualGear(player, usual);
    Train(player.play, tables, stage, stageNumber);
    player.seenAt = call.now;
    // Stand-ins far behind the best player are about as strong as usual, and those near him about as strong
    // as he is.
    const double closeness = std::min(double(stageNumber) / std::max(bestPlayer.stage, 1), 1.);
    const double strength = std::pow(bestPlayer.strength, closeness) * row.strength / FullRate;
    const dPvpSpec hero = HeroOf(player, row, usual, UsualHit(call, stageNumber) * strength);
    player.strength.atk = hero.charAtk;
    player.strength.hp = hero.charHp;
    player.strength.battlePower = hero.charAtk * 5 + hero.charHp;  // As clients calculate it.
    Arena::SaveFighter(call, hero);
    Arena::SavePoints(call, int(row.points + row.pointsPerDay * float(ageInDays)));
    Arcade::SaveScore(call, ArcadeScore(call, hero));
    call.players.Save(key, player);
}

}  // namespace

void StandIns::BeginDay(const Call& call) {
    const DateTime today = GameCalendar::DayStart(call.now);
    if (const auto found = days_.find(call.server); found != days_.end() && found->second == today) return;
    Database::Transaction transaction(call.database);
    const std::optional<BestPlayer> bestPlayer = FindBestPlayer(call);
    if (!bestPlayer) return;
    DateTime firstDay = today, lastDay;
    for (const auto& row :
         call.database.Run("SELECT begun_at, day FROM stand_in_days WHERE server = ?", {call.server})) {
        firstDay = DateTime(row.Number(0));
        lastDay = DateTime(row.Number(1));
    }
    if (lastDay != today) {
        // Moves the stand-ins' first day so that they are only one day older than at their last update. So
        // they aren't far ahead of a player who returns after a break, and a clock that was wrong does no
        // harm.
        if (lastDay != DateTime()) firstDay = firstDay + (GameCalendar::DayStart(call.now, -1) - lastDay);
        const int ageInDays = GameCalendar::DaysBetween(firstDay, today);
        Call standInCall = call;
        for (int number = 1; const StandIn& row : call.tables.ServerData().standIns) {
            standInCall.account = fmt::format("{}{}", PlayerKey::StandInPrefix, number++);
            UpdateStandIn(standInCall, row, ageInDays, *bestPlayer);
        }
        call.database.Run(R"(INSERT INTO stand_in_days (server, begun_at, day) VALUES (?, ?, ?)
                             ON CONFLICT (server) DO UPDATE
                             SET begun_at = excluded.begun_at, day = excluded.day)",
                          {call.server, firstDay.Ticks(), today.Ticks()});
        transaction.Commit();
    }
    days_[call.server] = today;
}

void StandIns::BeginGuildDay(const Call& call) {
    constexpr int maxDays = 7;
    const DateTime today = GameCalendar::DayStart(call.now);
    if (const auto found = guildDays_.find(call.server); found != guildDays_.end() && found->second == today)
        return;
    Database::Transaction transaction(call.database);
    for (const auto& row :
         call.database.Run("SELECT guild_day FROM stand_in_days WHERE server = ?", {call.server})) {
        const DateTime lastDay(row.Number(0));
        if (lastDay != today) {
            const bool first = lastDay == DateTime();
            if (first) StandInGuilds::CreateGuilds(call);
            const bool wasAhead = lastDay > today;  // The server's clock was wrong.
            const int days = first || wasAhead ? 1 : GameCalendar::DaysBetween(lastDay, today);
            StandInGuilds::BeginDay(call, std::min(days, maxDays));
            call.database.Run("UPDATE stand_in_days SET guild_day = ? WHERE server = ?",
                              {today.Ticks(), call.server});
        }
        guildDays_[call.server] = today;
    }
    transaction.Commit();
}
