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

// Plays stages with each active skill, and prints how far an untrained hero comes with it and how many of its
// casts hit nobody.

namespace {

using DataHandler::PlayData;

constexpr int NoSkill = 0;
constexpr int TimedStage = 104, EasyStage = 104, HardStage = 108;
constexpr double Frame = 1 / 60., MaxGameSeconds = 900, RepeatedStageSeconds = 180;

struct Game {
    std::vector<int> skills;
    uint64_t seed = 0;
    int stage = 0;  // Is played again and again for a while. 0 plays from the first stage until a defeat.
};

// What one skill did in a game. Workers send it through a pipe, so it holds only plain values.
struct Result {
    int skill = NoSkill, stage = 0;
    int defeat = 0;     // The number of the stage where the hero lost: 9 for 1-9.
    float seconds = 0;  // On the stage 1-4.
    int casts = 0, missed = 0;
    bool hit = false;  // Whether the present cast has hit anybody.
};

// Counts a cast when the next one begins, because it can still hit somebody until then. The last one isn't
// counted.
void CountCasts(Result& result, const SkillTotals& totals) {
    if (totals.uses > result.casts + 1) {
        ++result.casts;
        result.missed += !result.hit;
    }
    result.hit = totals.currentUseDamage.Sign() > 0;
}

std::vector<Result> Play(const Game& game) {
    OpenBattle(GameLoop::FindContentFolder(), "field", game.seed);
    Battle& battle = BattleManager::CurrentBattle();
    std::vector<Result> results;
    for (const int skill : game.skills) {
        DataHandler::FillSkillSlot(0, int(results.size()), skill);
        results.push_back({skill, game.stage});
    }
    battle.combat.skills.ToggleAutomatic();
    battle.combat.meter.enabled = true;
    const bool repeats = game.stage > 0;
    if (repeats) PlayData->curStage = game.stage;
    PlayData->stageRepeat = repeats;
    BattleManager::BeginStages();

    float seconds = 0;
    // A defeat turns on stageRepeat, which ends a game that begins without it.
    const double maxSeconds = repeats ? RepeatedStageSeconds : MaxGameSeconds;
    for (double elapsed = 0; elapsed < maxSeconds && PlayData->stageRepeat == repeats; elapsed += Frame) {
        GameLoop::StepVirtual(Frame);
        if (repeats) PlayData->curStage = game.stage;  // A defeat may have changed it.
        if (PlayData->curStage == TimedStage && battle.flow.IsFighting()) seconds += float(Frame);
        for (Result& result : results)
            if (const SkillTotals* totals = battle.combat.meter.Find(result.skill))
                CountCasts(result, *totals);
    }
    if (results.empty()) results.emplace_back();
    for (Result& result : results) {
        result.defeat = PlayData->clearStage % 100 + 1;
        result.seconds = seconds;
    }
    CloseBattle();
    return results;
}

// Returns games without skills, with each skill alone, and with all skills in random sets of four on two
// stages.
std::vector<Game> Games(const std::vector<int>& skills, std::vector<int> all, int seeds) {
    constexpr size_t setSize = 4;
    std::vector<Game> games;
    for (uint64_t seed = 1; seed <= uint64_t(seeds); ++seed) {
        games.push_back({{}, seed});
        for (const int skill : skills) games.push_back({{skill}, seed});
        Random random(seed);
        for (size_t i = all.size(); i > 1; --i) std::swap(all[i - 1], all[size_t(random.Int(0, int(i)))]);
        for (size_t first = 0; first + setSize <= all.size(); first += setSize)
            for (const int stage : {EasyStage, HardStage})
                games.push_back(
                    {{all.begin() + long(first), all.begin() + long(first + setSize)}, seed, stage});
    }
    return games;
}

// Plays all games and calls `addResult` with each result. A process can have only one battle, so each worker
// is a process of its own.
template <class AddResult>
void PlayAll(const std::vector<Game>& games, int workers, const AddResult& addResult) {
    int pipeEnds[2];
    if (pipe(pipeEnds) != 0) return;
    for (int worker = 0; worker < workers; ++worker) {
        if (fork() != 0) continue;
        Log::SetMinLevel(LogLevel::Error);
        for (size_t i = size_t(worker); i < games.size(); i += size_t(workers))
            for (const Result& result : Play(games[i]))
                if (write(pipeEnds[1], &result, sizeof result) != sizeof result) _exit(1);
        _exit(0);
    }
    close(pipeEnds[1]);
    for (Result result; read(pipeEnds[0], &result, sizeof result) == sizeof result;) addResult(result);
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
    std::vector<int> selected;
    const std::vector<ProgramOption> options{
        {"--skill", "ID", "measures this skill only; can be repeated to name several",
         [&selected](const std::string& id) { return Text::ToInt(id, selected.emplace_back()); }},
        {"--seeds", "N", "the number of games with each skill (12)", ProgramOption::StoreNumber(seeds)},
        {"--workers", "N", "the number of games played at a time (4)", ProgramOption::StoreNumber(workers)}};
    if (const auto result = ReadOptions(count, words, "skill_sheet [options]", options)) return *result;

    struct Row {
        int games = 0;
        float defeatStageSum = 0, secondsSum = 0;
        std::map<int, std::pair<int, int>> casts;  // By stage: all casts, and those that missed.
    };
    std::map<int, Row> rows;
    const std::vector<int> all = AllSkills();
    PlayAll(Games(selected.empty() ? all : selected, all, seeds), workers, [&rows](const Result& result) {
        Row& row = rows[result.skill];
        row.casts[result.stage].first += result.casts;
        row.casts[result.stage].second += result.missed;
        if (result.stage > 0) return;
        ++row.games;
        row.defeatStageSum += float(result.defeat);
        row.secondsSum += result.seconds;
    });

    fmt::print(
        "       defeat  seconds  casts that hit nobody:\n"
        "skill  on 1-…  for 1-4  alone  of four on 1-4  on 1-8\n");
    for (const auto& [skill, row] : rows) {
        if (row.games == 0) continue;
        const auto missed = [&casts = row.casts](int stage) {
            const auto found = casts.find(stage);
            return found == casts.end() || found->second.first == 0
                       ? "-"
                       : fmt::format("{:.0f} %", 100. * found->second.second / found->second.first);
        };
        fmt::print("{:>5}  {:>6.1f}  {:>7.1f}  {:>5}  {:>14}  {:>6}\n",
                   skill == NoSkill ? "none" : fmt::to_string(skill), row.defeatStageSum / float(row.games),
                   row.secondsSum / float(row.games), missed(0), missed(EasyStage), missed(HardStage));
    }
    return 0;
}
