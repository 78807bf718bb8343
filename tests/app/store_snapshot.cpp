#include "tests/app/store_snapshot.h"

#include <algorithm>
#include <tuple>

#include <fmt/format.h>

#include "engine/base/json.h"
#include "store/derived/stat_totals.h"
#include "store/upkeep/families.h"

using namespace DataHandler;

namespace {

// These members are left out: values that belong to this run of the game and not to the player; the goals and
// badges of icons and titles, which are updated only now and then; what screens fetch when they open, such as
// mail, rankings and the guild's members; the player's row in the arena's ranking, which other players
// change, too (the bonus of its tier is still compared, as part of the strength); and the large table of
// stages.
const void* const ExcludedMembers[] = {&player.needsServerSave,
                                       &player.sentSaveHasChanges,
                                       &player.hasNewPoints,
                                       &player.holdingsChanged,
                                       &player.countersChanged,
                                       &conditions.pending,
                                       &conditions.autoSkills,
                                       &skills.activeInfos,
                                       &guild.members,
                                       &guild.raid,
                                       &guild.raidState,
                                       &guild.rankRewards,
                                       &guild.playerRank,
                                       &guild.memberRanks,
                                       &guild.joinedRank,
                                       &guild.rankedCount,
                                       &guild.ranks,
                                       &guild.lastRankedCount,
                                       &guild.lastRanks,
                                       &arcade.rules,
                                       &arcade.playerRank,
                                       &arcade.rankedCount,
                                       &arcade.ranks,
                                       &mail.unclaimed,
                                       &mail.claimed,
                                       &mail.unclaimedStaleAt,
                                       &mail.claimedStaleAt,
                                       &arena.playerRank,
                                       &arena.ranks,
                                       &arena.ranksStaleAt,
                                       &profile.iconBadges,
                                       &profile.titleBadges,
                                       &notices.maintenanceStart,
                                       &notices.maintenanceText,
                                       &stages.areas};

// Converts to any type. The largest number of values that can initialize a family is the number of its
// members.
struct AnyValue {
    template <class T>
    operator T() const;
};

template <class T, class... Given>
constexpr size_t MemberCount() {
    if constexpr (requires { T{Given{}..., AnyValue{}}; })
        return MemberCount<T, Given..., AnyValue>();
    else
        return sizeof...(Given);
}

template <class T>
auto MembersOf(const T& state) {
    constexpr size_t count = MemberCount<T>();
#define MEMBERS(number, ...)               \
    if constexpr (count == number) {       \
        const auto& [__VA_ARGS__] = state; \
        return std::tie(__VA_ARGS__);      \
    }
    MEMBERS(1, a)
    MEMBERS(2, a, b)
    MEMBERS(3, a, b, c)
    MEMBERS(4, a, b, c, d)
    MEMBERS(5, a, b, c, d, e)
    MEMBERS(6, a, b, c, d, e, f)
    MEMBERS(7, a, b, c, d, e, f, g)
    MEMBERS(8, a, b, c, d, e, f, g, h)
    MEMBERS(9, a, b, c, d, e, f, g, h, i)
    MEMBERS(10, a, b, c, d, e, f, g, h, i, j)
    MEMBERS(11, a, b, c, d, e, f, g, h, i, j, k)
    MEMBERS(12, a, b, c, d, e, f, g, h, i, j, k, l)
    MEMBERS(13, a, b, c, d, e, f, g, h, i, j, k, l, m)
    MEMBERS(14, a, b, c, d, e, f, g, h, i, j, k, l, m, n)
    MEMBERS(15, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o)
    MEMBERS(16, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p)
    MEMBERS(17, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q)
    MEMBERS(18, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r)
    MEMBERS(19, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s)
    MEMBERS(20, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t)
    MEMBERS(21, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u)
    MEMBERS(22, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v)
    MEMBERS(23, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w)
    MEMBERS(24, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x)
#undef MEMBERS
}

// Appends the value as text. Leaves out the marks of new items, which aren't saved, and the goals of icons
// and titles.
template <class T>
void Write(std::string& out, const T& value) {
    if constexpr (Record<T>) {
        out += Json::Write(FieldsOf<T>(), &value, Json::Form::Saved);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        out += std::to_string(int64_t(value));
    } else if constexpr (requires { value.ToString(); }) {
        out += value.ToString();
    } else if constexpr (requires { value.second; }) {
        Write(out, value.first);
        Write(out, value.second);
    } else if constexpr (requires { value.begin(); }) {
        for (const auto& element : value) Write(out, element);
    } else if constexpr (requires { *value; }) {
        if (value) Write(out, *value);
    } else if constexpr (std::is_same_v<T, SkinCollection>) {
        Write(out, value.rows);
        Write(out, value.sets);
    } else if constexpr (std::is_same_v<T, cGuildQuestTotal>) {
        Write(out, value.cond);
    } else if constexpr (!std::is_same_v<T, NewMarks> && !std::is_same_v<T, nAchievement>) {
        std::apply([&](const auto&... member) { (Write(out, member), ...); }, MembersOf(value));
    }
    out += ' ';
}

// Removes values that may differ: the times of saving and refreshing, and the loadout that is offered before
// a fight, which the server learns later than the device.
std::string WithoutVolatileValues(std::string text) {
    for (const std::string_view key :
         {"\"lastTime\"", "\"refreshAt\"", "\"useTotalPreset\"", "\"totalPreset\""})
        for (size_t position = text.find(key); position != text.npos; position = text.find(key, position))
            text.erase(position, text.find_first_of(",}", position) - position);
    return text;
}

template <class State>
void AddFamily(StoreSnapshot& snapshot, const std::string& name, const State& state) {
    int number = 0;
    const auto add = [&](const auto& member) {
        std::string text;
        if (!std::ranges::count(ExcludedMembers, static_cast<const void*>(&member))) Write(text, member);
        snapshot[name + '.' + std::to_string(++number)] = WithoutVolatileValues(std::move(text));
    };
    std::apply([&](const auto&... member) { (add(member), ...); }, MembersOf(state));
}

}  // namespace

StoreSnapshot TakeStoreSnapshot() {
    StoreSnapshot snapshot;
#define ADD(State, family) AddFamily(snapshot, #family, family);
    FAMILIES(ADD)
#undef ADD
    // CrtRate is the last type that the totals can hold.
    for (int source = 0; source < int(StatSource::Count); source++)
        for (int type = 0; type <= int(eEffectType::CrtRate); type++)
            if (const int64_t value = StatTotals::Instance.Value(StatSource(source), eEffectType(type)))
                snapshot["strength"] +=
                    fmt::format("source {} adds {} to effect type {}, ", source, value, type);
    return snapshot;
}

std::string Differences(const StoreSnapshot& before, const StoreSnapshot& after) {
    StoreSnapshot all = before;
    all.insert(after.begin(), after.end());
    std::string report;
    for (const auto& [name, value] : all) {
        const std::string text = before.contains(name) ? value : std::string();
        const std::string other = after.contains(name) ? after.at(name) : std::string();
        if (text == other) continue;
        const auto difference = size_t(std::ranges::mismatch(text, other).in1 - text.begin());
        const size_t from = difference - std::min<size_t>(difference, 60);
        report += fmt::format("{}:\n  before {}\n  after  {}\n", name, text.substr(from, 100),
                              other.substr(from, 100));
    }
    return report;
}
