#include <benchmark/benchmark.h>
#include <malloc.h>
#include <rapidjson/reader.h>

#include "data/records/system_data.h"
#include "engine/base/json.h"

namespace {

template <class T>
std::vector<T> Repeat(std::vector<T> rows, int times) {
    const std::vector<T> once = rows;
    for (int i = 1; i < times; i++) rows.insert(rows.end(), once.begin(), once.end());
    return rows;
}

// Returns an answer with master tables (nSystemData), about as long as the one that the game server sends.
const std::string& SystemAnswer() {
    static const std::string text = [] {
        // Freed memory stays with the process. Otherwise each round begins with asking the system for the
        // same pages again, which a game does once and which takes several times as long as reading.
        mallopt(M_MMAP_THRESHOLD, 1 << 25);
        mallopt(M_TRIM_THRESHOLD, 1 << 30);
        nSystemData data;
        data.constData = dConst::BuiltIn();
        data.sysBox = dBox::BuiltIn();
        data.sysArea = Repeat(dArea::BuiltIn(), 70);
        data.sysMonster = Repeat(dMonster::BuiltIn(), 10);
        data.sysBook = Repeat(dBook::BuiltIn(), 6);
        data.sysExtra = Repeat(dExtraAbility::BuiltIn(), 4);
        data.sysGearWeapon = dGear::BuiltIn();
        data.sysCharSkillActive = dSkillActive::BuiltIn();
        data.sysCharSkillPassiveEffect = Repeat(PassiveEffect::BuiltIn(), 3);
        data.sysDgGold = data.sysDgPet = data.sysDgRelic = [] {
            auto dungeon = dDungeonInfo::BuiltIn();
            dungeon.diffs = Repeat(dungeon.diffs, 100);
            return dungeon;
        }();
        data.sysPet = dPet::BuiltIn();
        data.sysPetAwakens = dPetAwaken::BuiltIn();
        data.sysShop = Repeat(dShop::BuiltIn(), 5);
        data.sysPass = dPass::BuiltIn(DateTime(2024, 4, 1));
        data.sysGuildSosDiff = dGuildSosStep::BuiltIn();
        data.sysProfileTitle = dTitle::BuiltIn();
        data.sysQuestMission = Repeat(dMission::BuiltIn(), 10);
        return Json::Write(data);
    }();
    return text;
}

void CountBytes(benchmark::State& state) {
    const auto megabytes = double(state.iterations()) * double(SystemAnswer().size()) / 1e6;
    state.counters["MB/s"] = benchmark::Counter(megabytes, benchmark::Counter::kIsRate);
}

void ReadSystemAnswer(benchmark::State& state) {
    const std::string& text = SystemAnswer();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<nSystemData>(text));
    CountBytes(state);
}
BENCHMARK(ReadSystemAnswer)->Unit(benchmark::kMillisecond);

// Parses the same text with the JSON library alone, without filling records.
void ParseSystemAnswer(benchmark::State& state) {
    const std::string& text = SystemAnswer();
    for (auto _ : state) {
        std::string buffer = text;
        rapidjson::InsituStringStream stream(buffer.data());
        rapidjson::BaseReaderHandler<> nothing;
        constexpr unsigned flags = rapidjson::kParseInsituFlag | rapidjson::kParseFullPrecisionFlag;
        benchmark::DoNotOptimize(rapidjson::Reader().Parse<flags>(stream, nothing));
    }
    CountBytes(state);
}
BENCHMARK(ParseSystemAnswer)->Unit(benchmark::kMillisecond);

void WriteSystemAnswer(benchmark::State& state) {
    const auto data = Json::Read<nSystemData>(SystemAnswer());
    for (auto _ : state) benchmark::DoNotOptimize(Json::Write(*data));
    CountBytes(state);
}
BENCHMARK(WriteSystemAnswer)->Unit(benchmark::kMillisecond);

}  // namespace
