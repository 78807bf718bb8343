#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <map>
#include <vector>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/program_options.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/game_loop.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "tests/battle/battle_scene.h"

// Plays real stages with each active skill, and prints how far it takes an untrained hero and how many of its
// casts hit nobody.

namespace {

using DataHandler::PlayData;

constexpr int NoSkill = 0;
constexpr int TimedStage = 104, EasyStage = 104, HardStage = 108;
constexpr double Frame = 1 / 60., LongestGame = 900, TimeOnAStage = 180;

struct Game {
    std::vector<int> skills;
    uint64_t seed = 0;
    int stage = 0;  // played again and again for a while; 0: from the first one on until a defeat
};

// What one skill did in a game. It travels through a pipe.
struct Result {
    int skill = NoSkill, stage = 0;
    int defeat = 0;     // the number of the stage
    float seconds = 0;  // on the timed one
    int casts = 0, missed = 0;
    bool hit = false;  // by the cast that plays
};

// The meter begins anew with each cast; the last one is left out.
void CountCasts(Result& result, const SkillRecord& record) {
    if (record.uses > result.casts + 1) {
        ++result.casts;
        result.missed += !result.hit;
    }
    result.hit = record.currentUseDamage.Sign() > 0;
}

std::vector<Result> Play(const Game& game) {
    OpenBattle(GameLoop::FindContentFolder(), "field", game.seed);
    Battle& battle = BattleManager::CurrentBattle();
    std::vector<Result> results;
    for (const int skill : game.skills) {
        DataHandler::EditSkillPreset(0, int(results.size()), skill);
        results.push_back({skill, game.stage});
    }
    battle.combat.skills.ToggleAutomatic();
    battle.combat.meter.enabled = true;
    const bool repeats = game.stage > 0;
    if (repeats) PlayData->curStage = game.stage;
    PlayData->stageRepeat = repeats;
    BattleManager::BeginStages();

    float seconds = 0;
    const double longest = repeats ? TimeOnAStage : LongestGame;
    for (double past = 0; past < longest && PlayData->stageRepeat == repeats; past += Frame) {
        GameLoop::StepVirtual(Frame);
        if (repeats) PlayData->curStage = game.stage;  // also after a defeat
        if (PlayData->curStage == TimedStage && battle.flow.IsFighting()) seconds += float(Frame);
        for (Result& result : results)
            if (const SkillRecord* record = battle.combat.meter.Find(result.skill))
                CountCasts(result, *record);
    }
    if (results.empty()) results.emplace_back();
    for (Result& result : results) {
        result.defeat = PlayData->clearStage % 100 + 1;
        result.seconds = seconds;
    }
    CloseBattle();
    return results;
}

// Each skill alone, and all in chance sets of four on two stages.
std::vector<Game> Games(const std::vector<int>& skills, std::vector<int> all, int seeds) {
    constexpr size_t set = 4;
    std::vector<Game> games;
    for (uint64_t seed = 1; seed <= uint64_t(seeds); ++seed) {
        games.push_back({{}, seed});
        for (const int skill : skills) games.push_back({{skill}, seed});
        Random dice(seed);
        for (size_t i = all.size(); i > 1; --i) std::swap(all[i - 1], all[size_t(dice.Int(0, int(i)))]);
        for (size_t first = 0; first + set <= all.size(); first += set)
            for (const int stage : {EasyStage, HardStage})
                games.push_back({{all.begin() + long(first), all.begin() + long(first + set)}, seed, stage});
    }
    return games;
}

// There is one battle in a process, so each worker is a process of its own.
template <class Take>
void PlayAll(const std::vector<Game>& games, int workers, const Take& take) {
    int ends[2];
    if (pipe(ends) != 0) return;
    for (int worker = 0; worker < workers; ++worker) {
        if (fork() != 0) continue;
        Log::SetMinLevel(LogLevel::Error);
        for (size_t i = size_t(worker); i < games.size(); i += size_t(workers))
            for (const Result& result : Play(games[i]))
                if (write(ends[1], &result, sizeof result) != sizeof result) _exit(1);
        _exit(0);
    }
    close(ends[1]);
    for (Result result; read(ends[0], &result, sizeof result) == sizeof result;) take(result);
    while (wait(nullptr) > 0) continue;
}

std::vector<int> AllSkills() {
    std::vector<int> ids;
    for (const std::string& file : Files::List(GameLoop::FindContentFolder() + "/skills", ".xml"))
        if (int id = 0; Text::ToInt(file.substr(0, file.find('_')), id)) ids.push_back(id);
    return ids;
}

}  // namespace

int main(int count, char** words) {
    int seeds = 12, workers = 4;
    std::vector<int> chosen;
    const std::vector<ProgramOption> options{
        {"--skill", "ID", "this one, and no others but those that are named likewise",
         [&chosen](const std::string& id) { return Text::ToInt(id, chosen.emplace_back()); }},
        {"--seeds", "N", "games that are played with each (12)", ProgramOption::StoreNumber(seeds)},
        {"--workers", "N", "games at a time (4)", ProgramOption::StoreNumber(workers)}};
    if (const auto result = ReadOptions(count, words, "skill_sheet [options]", options)) return *result;

    struct Row {
        int games = 0;
        float defeats = 0, seconds = 0;
        std::map<int, std::pair<int, int>> casts;  // by stage, with those that missed
    };
    std::map<int, Row> rows;
    const std::vector<int> all = AllSkills();
    PlayAll(Games(chosen.empty() ? all : chosen, all, seeds), workers, [&rows](const Result& result) {
        Row& row = rows[result.skill];
        row.casts[result.stage].first += result.casts;
        row.casts[result.stage].second += result.missed;
        if (result.stage > 0) return;
        ++row.games;
        row.defeats += float(result.defeat);
        row.seconds += result.seconds;
    });

    fmt::print(
        "       first   seconds  casts that hit nobody:\n"
        "skill  defeat  for 1-4  alone  of four on 1-4  on 1-8\n");
    for (const auto& [skill, row] : rows) {
        if (row.games == 0) continue;
        const auto missed = [&casts = row.casts](int stage) {
            const auto found = casts.find(stage);
            return found == casts.end() || found->second.first == 0
                       ? "-"
                       : fmt::format("{:.0f} %", 100. * found->second.second / found->second.first);
        };
        fmt::print("{:>5}  {:>6.1f}  {:>7.1f}  {:>5}  {:>14}  {:>6}\n",
                   skill == NoSkill ? "none" : fmt::to_string(skill), row.defeats / float(row.games),
                   row.seconds / float(row.games), missed(0), missed(EasyStage), missed(HardStage));
    }
    return 0;
}
