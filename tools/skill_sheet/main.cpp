// Plays real stages with each active skill and prints how far it takes an untrained hero:
//   skill_sheet [options] [SKILL ...]

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <map>
#include <numeric>
#include <vector>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "data/store/player.h"
#include "data/store/skills.h"
#include "engine/base/log.h"
#include "engine/base/program_options.h"
#include "engine/base/random.h"
#include "engine/game_loop.h"
#include "tests/battle/battle_scene.h"

namespace {

constexpr int SkillCount = 24, SetSize = 4;
constexpr int TimedStage = 104, EasyStage = 104, HardStage = 108;
constexpr double Frame = 1 / 60., LongestGame = 900, CompanySeconds = 180;

using DataHandler::PlayData;

// One game: either from the first stage to the first defeat, or a while on one stage.
struct Game {
    std::array<int, SetSize> set;
    uint64_t seed;
    int stage = 0;  // that is repeated; 0: from the first one on
};

// What a game tells of one skill. It travels through a pipe.
struct Result {
    int skill, stage;
    int defeat = 0;     // the stage of the first one
    float seconds = 0;  // for stage 1-4
    int casts = 0, missed = 0;
};

// Counts the casts of a skill, and those that ended without a hit.
class CastCounter {
public:
    void Look(const SkillRecord& record) {
        if (record.uses > uses_) {
            if (uses_ > 0 && !hit_) ++missed;
            casts = uses_;
            uses_ = record.uses;
        }
        hit_ = record.thisUse.Sign() > 0;
    }
    int casts = 0, missed = 0;  // without the one that is still playing

private:
    int uses_ = 0;
    bool hit_ = false;
};

std::array<Result, SetSize> Play(const Game& game) {
    OpenBattle("content", "field", game.seed);
    Battle& battle = BattleManager::Field();
    for (int slot = 0; slot < SetSize; ++slot) DataHandler::EditSkillPreset(0, slot, game.set[size_t(slot)]);
    if (!battle.combat.skills.Automatic()) battle.combat.skills.ToggleAutomatic();
    battle.combat.meter.on = true;
    if (game.stage > 0) PlayData->curStage = game.stage;
    PlayData->stageRepeat = game.stage > 0;
    BattleManager::BeginStages();

    std::array<CastCounter, SetSize> counters;
    float timed = 0;
    const double longest = game.stage > 0 ? CompanySeconds : LongestGame;
    for (double past = 0; past < longest && (game.stage > 0 || !PlayData->stageRepeat); past += Frame) {
        GameLoop::StepVirtual(Frame);
        if (PlayData->curStage == TimedStage && battle.flow.Fighting()) timed += float(Frame);
        if (game.stage > 0 && PlayData->curStage < game.stage) PlayData->curStage = game.stage;
        for (int slot = 0; slot < SetSize; ++slot)
            if (const SkillRecord* record = battle.combat.meter.Find(game.set[size_t(slot)]))
                counters[size_t(slot)].Look(*record);
    }
    std::array<Result, SetSize> results;
    for (size_t slot = 0; slot < SetSize; ++slot)
        results[slot] = {game.set[slot], game.stage,           PlayData->clearStage % 100 + 1,
                         timed,          counters[slot].casts, counters[slot].missed};
    CloseBattle();
    return results;
}

// Each skill alone, and in chance sets of four on two stages.
std::vector<Game> Games(const std::vector<int>& skills, int seeds) {
    std::vector<Game> games;
    for (uint64_t seed = 1; seed <= uint64_t(seeds); ++seed) {
        games.push_back({{-1, -1, -1, -1}, seed});
        for (const int skill : skills) games.push_back({{skill, -1, -1, -1}, seed});
        std::vector<int> order(SkillCount);
        std::iota(order.begin(), order.end(), 1);
        Random dice(seed);
        for (size_t i = order.size(); i > 1; --i) std::swap(order[i - 1], order[size_t(dice.Int(0, int(i)))]);
        for (size_t first = 0; first < order.size(); first += SetSize) {
            std::array<int, SetSize> set;
            std::copy_n(order.begin() + long(first), SetSize, set.begin());
            if (std::ranges::none_of(set, [&](int id) { return std::ranges::count(skills, id) > 0; }))
                continue;
            for (const int stage : {EasyStage, HardStage}) games.push_back({set, seed, stage});
        }
    }
    return games;
}

// The game is one for a process, so each worker is a process of its own.
template <class Take>
void PlayAll(const std::vector<Game>& games, int workers, const Take& take) {
    int ends[2];
    if (pipe(ends) != 0) return;
    for (int worker = 0; worker < workers; ++worker) {
        if (fork() != 0) continue;
        Log::SetLevel(LogLevel::Error);
        for (size_t i = size_t(worker); i < games.size(); i += size_t(workers))
            for (const Result& result : Play(games[i]))
                if ((result.skill > 0 || games[i].set[0] < 0) &&
                    write(ends[1], &result, sizeof result) != sizeof result)
                    _exit(1);
        _exit(0);
    }
    close(ends[1]);
    for (Result result; read(ends[0], &result, sizeof result) == sizeof result;) take(result);
    while (wait(nullptr) > 0) {
    }
}

struct Row {
    int games = 0;
    float defeat = 0, seconds = 0;
    std::map<int, std::pair<int, int>> casts;  // and those that missed, by stage
};

}  // namespace

int main(int count, char** words) {
    int seeds = 12, workers = 4;
    std::vector<int> skills(SkillCount);
    std::iota(skills.begin(), skills.end(), 1);
    const std::vector<ProgramOption> options{
        {"--seeds", "N", "so many games a skill (12)", ProgramOption::Number(seeds)},
        {"--workers", "N", "games at once (4)", ProgramOption::Number(workers)},
        {"--skill", "ID", "only this one; may stand several times",
         [&skills, first = true](const std::string& word) mutable {
             if (std::exchange(first, false)) skills.clear();
             skills.push_back(std::atoi(word.c_str()));
             return skills.back() >= 1 && skills.back() <= SkillCount;
         }}};
    if (const auto result = ReadOptions(count, words, "skill_sheet [options]", options)) return *result;

    std::map<int, Row> rows;
    PlayAll(Games(skills, seeds), workers, [&rows](const Result& result) {
        Row& row = rows[result.skill];
        auto& [casts, missed] = row.casts[result.stage];
        casts += result.casts;
        missed += result.missed;
        if (result.stage > 0) return;
        ++row.games;
        row.defeat += float(result.defeat);
        row.seconds += result.seconds;
    });
    fmt::print(
        "skill  first defeat  seconds for 1-4  casts that hit nobody: alone  of four on 1-4  on 1-8\n");
    for (auto& [skill, row] : rows) {
        if (row.games == 0) continue;
        const auto missed = [&row = row](int stage) {
            const auto [casts, missed] = row.casts[stage];
            return casts > 0 ? fmt::format("{:.0f} %", 100. * missed / casts) : "–";
        };
        fmt::print("{:>5}  {:>12.1f}  {:>15.1f}  {:>28}  {:>14}  {:>6}\n",
                   skill < 0 ? "none" : std::to_string(skill), row.defeat / float(row.games),
                   row.seconds / float(row.games), missed(0), missed(EasyStage), missed(HardStage));
    }
    return 0;
}
