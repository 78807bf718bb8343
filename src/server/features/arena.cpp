/*
 * Runs duels against stored heroes and ranks the players by points. A client sends its hero, which
 * is checked and stored as JSON, and this also enters the player in the ranking. Join picks an
 * opponent, takes a ticket and notes the opponent in `duel`; HandleResult accepts one result
 * against him and then changes form and points. The points live in the player's own state, and
 * SavePoints copies them to the ranking if he has an entry there. Duel goals and tiers are both
 * paid through ClaimRewards, which remembers the last claimed row.
 */
#include "server/features/arena.h"

#include <algorithm>
#include <initializer_list>
#include <span>

#include "data/records/answers/pvp.h"
#include "data/records/answers/ranking.h"
#include "data/rules/merged_goods.h"
#include "engine/base/json.h"
#include "server/answers.h"
#include "server/features/mail.h"
#include "server/features/opponents.h"
#include "server/loadout_index.h"
#include "server/player_store.h"
#include "server/ranking.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int ShownRanks = 100;

const dPvp& Rules(const Call& call) {
    return *call.tables.Data().sysPvp;
}

bool IsOpen(const Call& call) {
    return Rules(call).isOpen && call.card.stage >= call.tables.Data().constData->pvpOpenStage;
}

// Returns the id of the last row whose `condValue` is reached by these points or duels, or 0.
template <class Row>
int LastReachedId(const std::vector<Row>& rows, int pointsOrDuels) {
    // Later rows overwrite earlier ones, so the rows must be sorted by rising `condValue`. With
    // rows 1, 2 and 3 at 0, 100 and 300, 150 points give 2.
    int reached = 0;
    for (const Row& row : rows)
        if (row.condValue <= pointsOrDuels) reached = row.id;
    return reached;
}

int TierOf(const Call& call, int points) {
    // A player who reaches no row is still in tier 1.
    return std::max(LastReachedId(Rules(call).tier, points), 1);
}

Ranking RankingOf(const Call& call) {
    return {call.database, call.server, "arena"};
}

dRank RowOf(const Call& call, const PlayerCard& card, const Ranking::Score& score) {
    dRank row = card.ToRecord<dRank>();
    row.rank = score.rank;
    // The ranking stores big numbers, but arena points come from an int, so they fit into one
    // again.
    row.point = score.points.ToInt();
    row.tier = TierOf(call, row.point);
    return row;
}

// Returns the rewards of the reached rows after the one that was claimed last.
template <class Row>
std::vector<nGoods> UnclaimedRewards(const std::vector<Row>& rows, int lastClaimedId, int reachedId) {
    std::vector<nGoods> goods;
    for (const Row& row : rows)
        if (row.id > lastClaimedId && row.id <= reachedId)
            MergedGoods::Add(goods, nGoods(row.rewardType, row.rewardId, row.rewardCount));
    return goods;
}

// Shared by the duel goals and the tiers. `lastClaimedId` selects the field of the player's arena
// state that remembers how far this kind of reward has been claimed.
template <class Row>
Reply<nPvpRewReturn> ClaimRewards(Call& call, const std::vector<Row>& rows, int cPvpPlay::* lastClaimedId,
                                  int reachedId) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    cPvpPlay& play = *call.play().playPvp;
    std::vector<nGoods> goods = UnclaimedRewards(rows, play.*lastClaimedId, reachedId);
    if (goods.empty()) return Mail::ClaimError(call, "pvp_title");
    // Moves the mark up to the reached row, so the next claim finds nothing until a further row is
    // reached.
    play.*lastClaimedId = reachedId;
    auto answer = GrantAndAnswer<nPvpRewReturn>(call.player(), std::move(goods));
    answer.playPvp = play;
    return answer;
}

// Zero and `max` themselves are allowed. A float that is NaN fails both comparisons and is
// refused.
template <class Number>
bool AreInRange(Number max, std::initializer_list<Number> values) {
    return std::ranges::all_of(values, [max](Number value) { return value >= 0 && value <= max; });
}

// Takes pointers, because an initializer list would otherwise copy the big numbers.
bool AreWithinDigits(int digits, std::initializer_list<const BigInt*> values) {
    return std::ranges::all_of(values, [digits](const BigInt* value) {
        return value->Sign() >= 0 && value->DigitCount() <= digits;
    });
}

template <class Rows>
bool HasRow(const Rows& rows, int id) {
    return std::ranges::any_of(*rows, [id](const auto& row) { return row.id == id; });
}

// Returns whether all skills exist and none is in two slots. Empty slots are -1.
template <class Rows>
bool AreValidSkills(std::span<const int> slots, const Rows& skills) {
    // Duplicates are counted only within the given slots, so active and passive skills are checked
    // apart from each other.
    return std::ranges::all_of(slots, [&](int id) {
        return id == -1 || (HasRow(skills, id) && std::ranges::count(slots, id) == 1);
    });
}

// Returns whether other clients can fight this hero: nothing in it may be unknown to them or out of range.
bool IsValidFighter(const dPvpSpec& hero, const nSystemData& tables) {
    // These limits are wide bounds for what is accepted from a client. They don't check whether
    // the player could have earned such a hero.
    constexpr int maxLevel = 10'000, maxAwakenings = 100, maxRate = 1'000'000'000;
    constexpr float maxSpeed = 50'000'000, maxFactor = 1e12f;
    constexpr int rateDigits = 12, strengthDigits = 60;
    // One array holds both kinds of skills: the active slots come first, and the rest are passive.
    const std::span skills(hero.skillPreset);
    // A hero may go without a pet, which is -1, but needs an outfit and a weapon from the tables.
    // Health is tested a second time at the end, because the digit check alone would let 0 pass.
    return HasRow(tables.sysCostumeOutfit, hero.costumeView) &&
           HasRow(tables.sysCostumeWeapon, hero.weaponView) &&
           (hero.petMain == -1 || HasRow(tables.sysPet, hero.petMain)) &&
           AreValidSkills(skills.first(dConst::PresetSkillActiveLen), tables.sysCharSkillActive) &&
           AreValidSkills(skills.subspan(dConst::PresetSkillActiveLen), tables.sysCharSkillPassive) &&
           std::ranges::all_of(hero.skillLv, [](int level) { return AreInRange(maxLevel, {level}); }) &&
           std::ranges::all_of(hero.skillAwaken, [](int n) { return AreInRange(maxAwakenings, {n}); }) &&
           AreInRange(maxLevel, {hero.playerLv, hero.activeLvInc, hero.passiveLvInc}) &&
           AreInRange(maxRate, {hero.decDmg, hero.pierce, hero.criticalRate, hero.normalAtkDamage}) &&
           AreInRange(maxSpeed, {hero.speed, hero.move}) &&
           AreInRange(maxFactor, {hero.criticalPower, hero.skillDamage}) &&
           AreWithinDigits(rateDigits, {&hero.damageFinal, &hero.summonDamage}) &&
           AreWithinDigits(strengthDigits, {&hero.charAtk, &hero.charHp, &hero.charDef}) &&
           hero.charHp.Sign() > 0 && IsLoadoutIndex(hero.totalPreset) && IsLoadoutIndex(hero.usePreset) &&
           IsLoadoutIndex(hero.usePetPreset) && IsLoadoutIndex(hero.useExtraPreset);
}

}  // namespace

// Returns nothing if the player has no stored hero, which Join relies on when it looks for the
// opponent's.
std::optional<dPvpSpec> Arena::FighterOf(const Call& call, int64_t player) {
    const auto rows = call.database.Run("SELECT fighter FROM arena_fighters WHERE player = ?", {player});
    return rows.empty() ? std::nullopt : Json::Read<dPvpSpec>(rows[0].Text(0));
}

// Replaces the stored hero and enters the player in the ranking with the points he has now. That
// entry is what SavePoints later takes as the sign that he has sent a hero.
void Arena::SaveFighter(Call& call, const dPvpSpec& hero) {
    nPlayData& play = call.play();
    play.playPvp->useTotalPreset = hero.totalPreset;
    const std::string json = Json::Write(hero);
    // Each player has one row. A later hero replaces the fighter and the stage in it, and the
    // server stays as first stored.
    call.database.Run(
        R"(INSERT INTO arena_fighters (player, server, fighter, stage) VALUES (?, ?, ?, ?)
           ON CONFLICT (player) DO UPDATE SET fighter = excluded.fighter, stage = excluded.stage)",
        {call.card.player, call.server, json, call.tables.StageNumber(play.playUser->clearStage)});
    RankingOf(call).SetScore(call.card.player, play.playPvp->point, call.now);
}

void Arena::SavePoints(Call& call, int points) {
    call.play().playPvp->point = points;
    Ranking ranking = RankingOf(call);
    const bool ranked = ranking.ScoreOf(call.card.player).rank > 0;  // True once the caller has sent a hero.
    if (ranked) ranking.SetScore(call.card.player, points, call.now);
    // Comes last, so that the rank already reflects the new points.
    call.play().rankPvp = CallerRank(call);
}

dRank Arena::CallerRank(const Call& call) {
    // Takes only the rank from the ranking. The points come from the player's state, because he
    // can have points without being ranked.
    const int rank = RankingOf(call).ScoreOf(call.card.player).rank;
    return RowOf(call, call.card, {rank, call.play().playPvp->point});
}

Reply<nIdCnt> Arena::HandleFighter(Call& call, const dPvpSpec& hero) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    // Others will load this hero for their duels, so nothing is stored unless the whole check
    // passes.
    if (!IsValidFighter(hero, call.tables.Data())) return eErrorCode::NOT_MATCHED_SPEC;
    SaveFighter(call, hero);
    return nIdCnt{hero.totalPreset, 1};
}

Reply<nRank> Arena::Ranks(Call& call, const nIdLv&) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    Ranking ranking = RankingOf(call);
    Ranking::Score score = ranking.ScoreOf(call.card.player);
    // A player without a fighter in the arena may still have points. This request loads only the player
    // card, so the player is loaded here.
    if (score.rank == 0) score.points = call.players.Load({call.account, call.server})->play.playPvp->point;
    nRank answer{.myRank = RowOf(call, call.card, score), .totalRank = ranking.Count()};
    for (const Ranking::Entry& entry : ranking.BestEntries(ShownRanks))
        answer.topRank.push_back(RowOf(call, entry.card, entry));
    return answer;
}

Reply<nPvpJoinReturn> Arena::Join(Call& call, const nIdCnt&) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    const auto opponent = Opponents::PickOpponent(call);
    auto fighter = opponent ? FighterOf(call, *opponent) : std::nullopt;
    if (!fighter) return eErrorCode::NO_OPPONENT;
    // The ticket is taken last, after an opponent and his hero have been found, so a failed search
    // costs nothing.
    if (!Pay(call.player(), GoodsType::ArenaTicket, 0, 1)) return eErrorCode::NOT_ENOUGH_DG_JOIN;
    // HandleResult accepts a result only against the opponent noted here. A new duel overwrites
    // one that was left.
    call.player().duel = call.player().lastOpponent = *opponent;
    cPvpPlay& play = *call.play().playPvp;  // A duel that the player leaves counts as fought, too.
    ++play.weeklyTry;
    ++play.totalTry;
    // The opponent may have changed his clothes since he sent his fighter.
    const PlayerCard card = *call.cards.CardOf(*opponent);
    fighter->playerIcon = card.icon;
    fighter->playerLv = card.level;
    fighter->costumeView = card.outfit;
    fighter->weaponView = card.weapon;
    // The caller's own hero is the stored one as well, so it is absent from the answer if he never
    // sent any.
    return nPvpJoinReturn{.playPvp = play,
                          .vsUserId = int(*opponent),
                          .battleInfo = FighterOf(call, call.card.player),
                          .vsBattleInfo = std::move(fighter),
                          .vsRank = RowOf(call, card, RankingOf(call).ScoreOf(*opponent))};
}

Reply<nPvpBattleReturn> Arena::HandleResult(Call& call, const nPvpBattleRequest& report) {
    constexpr int won = 1, lost = 2, minForm = -8, maxForm = 8;
    Player& player = call.player();
    // A `duel` of 0 means that none is running. The report must also name the opponent whom Join
    // chose.
    if (player.duel == 0 || player.duel != report.vsUserId) return eErrorCode::UNABLE_REWARD;
    if (report.battleResult != won && report.battleResult != lost) return eErrorCode::INVALID_DATA;
    // Ends the duel, so a second report of it is refused. An invalid result above returns earlier
    // and leaves the duel open.
    player.duel = 0;
    cPvpPlay& play = *player.play.playPvp;
    const bool victory = report.battleResult == won;
    // After each victory the next opponent is stronger. After a single defeat he is weaker than usual,
    // whatever was won before.
    player.duelForm = victory ? std::min(player.duelForm + 1, maxForm)
                              : std::max(std::min(player.duelForm, 0) - 2, minForm);
    ++(victory ? play.weeklyClear : play.weeklyFail);
    ++(victory ? play.totalClear : play.totalFail);
    // Points can't fall below 0, however much a defeat would take.
    SavePoints(call, std::max(play.point + (victory ? Rules(call).pointClear : Rules(call).pointFail), 0));
    return nPvpBattleReturn{play, player.play.rankPvp};
}

Reply<nPvpRewReturn> Arena::ClaimDuelRewards(Call& call, const nIdLv&) {
    // These goals count the duels fought this week, whether won or lost, so a duel that was left
    // helps too.
    const auto& goals = Rules(call).missions;
    return ClaimRewards(call, goals, &cPvpPlay::rewardWeekly,
                        LastReachedId(goals, call.play().playPvp->weeklyTry));
}

Reply<nPvpRewReturn> Arena::ClaimTierRewards(Call& call, const nIdLv&) {
    // The tier comes from the current points. After a fall and a new rise, tiers claimed before
    // aren't paid again, because the last claimed id stays.
    return ClaimRewards(call, Rules(call).tier, &cPvpPlay::rewardTier,
                        TierOf(call, call.play().playPvp->point));
}

std::vector<nGoods> Arena::BeginWeek(Call& call) {
    cPvpPlay& play = *call.play().playPvp;
    const auto& goals = Rules(call).missions;
    // Must be collected before the next line clears the count and the mark of the last claimed
    // goal. Clearing the mark lets the same goals be earned again in the new week.
    std::vector<nGoods> unclaimed =
        UnclaimedRewards(goals, play.rewardWeekly, LastReachedId(goals, play.weeklyTry));
    play.weeklyTry = play.weeklyClear = play.weeklyFail = play.rewardWeekly = 0;
    return unclaimed;
}
