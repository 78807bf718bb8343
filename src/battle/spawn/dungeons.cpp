#include "battle/spawn/dungeons.h"

#include <algorithm>
#include <iterator>

#include "engine/base/log.h"
#include "engine/base/random.h"

namespace {

using enum Role;

// The monsters of a wave.

Troop TroopWithLeader(Role leader, size_t count) {
    Troop troop(count, Common1);
    troop[0] = leader;
    return troop;
}
Troop TenWithBoss(const DungeonWave& wave) {
    return TroopWithLeader(wave.isLast ? Boss : Common1, 10);
}
Troop FiveWithLeader(const DungeonWave& wave) {
    return TroopWithLeader(!wave.isLast ? Common1 : wave.level % 5 == 0 ? Boss : Elite, 5);
}
Troop OneAfterAnother(const DungeonWave& wave) {
    return {wave.number <= 5 ? static_cast<Role>(wave.number - 1) : Common1};
}
template <Role... roles>
Troop Always(const DungeonWave&) {
    return {roles...};
}

// Where a wave appears.

constexpr float EdgeX = 20;           // Near the left and right edges of the field.
constexpr float MinY = 5, MaxY = 13;  // The limits of the field's upper part.

Formation TenAround(Vec2 one, Vec2 other) {
    for (Vec2* center : {&one, &other}) center->x = std::clamp(center->x, -EdgeX, EdgeX);
    return {
        {one, other},
        {{-4.5f, 0}, {-1.5f, 0}, {1.5f, 0}, {4.5f, 0}, {-3, 3}, {0, 3}, {3, 3}, {-3, -3}, {0, -3}, {3, -3}}};
}

Formation CornerByCorner(int wave, Vec2, Random&) {
    const Vec2 corner{wave == 2 || wave == 3 ? EdgeX : -EdgeX, wave == 3 || wave == 4 ? -15.f : 15.f};
    return TenAround(corner, corner);
}

// Each wave waits 35 units to the right of the previous one. The limit of 999 has no effect before the 29th
// wave.
Formation DownTheRoad(int wave, Vec2, Random&) {
    const auto position = [&](float back) { return Vec2{std::min(35 * float(wave) - back, 999.f), 2}; };
    return {{position(15), position(14)}, {{4.5f, 0}}};
}

Formation InTheMiddle(int, Vec2 hero, Random&) {
    const Vec2 center{hero.x < 0 ? -5.f : 5.f, 0};
    return {{center, center}, {{-1.5f, 0}}};
}

Formation ToTheLeft(int, Vec2 hero, Random& random) {
    const float x = hero.x - random.Float(10, 20);
    const float near = hero.y + random.Float(-8, 8), far = hero.y + random.Float(-8, 8);
    return TenAround({x, near}, {x - 15, far});
}

// Two groups at a distance from the hero. The last step moves them into the field's upper part, where they
// may overlap.
Formation TwoGroups(int, Vec2 hero, Random& random) {
    const auto randomSign = [&] { return random.Int(0, 2) == 0 ? -1.f : 1.f; };
    const auto beside = [&](float direction) { return hero.x + direction * random.Float(10, 15); };
    const auto aboveOrBelow = [&](float direction) { return hero.y + direction * random.Float(7, 12); };
    // 1 is up and -1 is down: away from the upper or lower edge if the hero is near it, otherwise 0.
    const float inward = hero.y <= -13 ? 1.f : hero.y >= 7 ? -1.f : 0.f;

    Vec2 one, other;
    bool sameSide = true;
    if (std::abs(hero.x) >= 12) {  // Near a side edge, both groups are towards the middle.
        const float direction = hero.x < 0 ? 1 : -1;
        one.x = hero.x + direction * random.Float(10, 20);
        other.x = one.x + direction * 15;
    } else {
        const float direction = randomSign();
        sameSide = randomSign() > 0;
        one.x = beside(direction);
        other.x = beside(sameSide ? direction : -direction);
    }
    if (!sameSide) {
        for (Vec2* center : {&one, &other}) center->y = aboveOrBelow(inward != 0 ? inward : randomSign());
    } else {
        const float direction = inward != 0 ? inward : hero.y <= -3 ? 1.f : -1.f;
        one.y = aboveOrBelow(direction);
        other.y = inward != 0 ? one.y + direction * 10 : aboveOrBelow(-direction);
    }
    for (Vec2* center : {&one, &other}) center->y = std::clamp(center->y, MinY, MaxY);
    return TenAround(one, other);
}

// The dungeons.

// The hero appears anywhere in the field's upper part. The default layout has the checkbox that starts the
// next level automatically.
constexpr BattleKind RandomStartBattle(eBattleType type, BGM music, HudLayout hud = HudLayouts::Dungeon) {
    return {.type = type,
            .hudLayout = hud,
            .music = music,
            .heroPosition = {0, (MinY + MaxY) / 2},
            .heroScatter = {EdgeX, (MaxY - MinY) / 2}};
}

constexpr DungeonKind Dungeons[] = {
    {.battle = RandomStartBattle(eBattleType::GoldDungeon, BGM::goldDg),
     .titleKey = "gold_dungeon_leftup",
     .troop = TenWithBoss,
     .formation = CornerByCorner},

    {.battle = {.type = eBattleType::EnhanceStoneDungeon,
                .hudLayout = HudLayouts::Dungeon,
                .music = BGM::enhanceDg,
                .ground = Ground({122.88f, 6.6f}, {40, -0.5f}),
                .heroPosition = {-20, 2},
                .cameraReach = 1000,
                .scenery = "QuarryMud"},
     .titleKey = "enhance_dungeon_leftup",
     .troop = OneAfterAnother,
     .formation = DownTheRoad,
     .wavesGetHarder = true},

    {.battle = RandomStartBattle(eBattleType::PetDungeon, BGM::petDg),
     .titleKey = "pet_dungeon_leftup",
     .troop = FiveWithLeader,
     .formation = TwoGroups},

    {.battle = RandomStartBattle(eBattleType::AwakenStoneDungeon, BGM::awakenStoneDg),
     .titleKey = "awaken_stone_dungeon_leftup",
     .troop = Always<Giant>,
     .formation = InTheMiddle},

    {.battle = RandomStartBattle(eBattleType::AwakenDungeon, BGM::awakenDg, HudLayouts::Waves),
     .titleKey = "awaken_dungeon_leftup",
     .troop = Always<Common3, Common2, Common1>,
     .formation = TwoGroups},

    {.battle = {.type = eBattleType::RobotDungeon,
                .rules = {.enemiesCanBePushed = false,
                          .fightersCanBePushed = false,
                          .monstersHaveUnlimitedRange = true,
                          .fightersFlashOnHit = false},
                .music = BGM::robot,
                .heroPosition = {-20, -6},
                .scenery = "RobotDock"},
     .titleKey = "guardian_dungeon_leftup",
     .troop = Always<Robot>,
     .formation = InTheMiddle,
     .bossPosition = Vec2{2, -5.6f}},

    {.battle = {.type = eBattleType::RelicDungeon,
                .hudLayout = HudLayouts::Dungeon,
                .music = BGM::relic,
                .heroPosition = {20, 0}},
     .titleKey = "relic_dungeon_leftup",
     .troop = TenWithBoss,
     .formation = ToTheLeft,
     .bossPosition = Vec2{-20, 0},
     .bossSleeps = true},
};

}  // namespace

const DungeonKind& DungeonKindOf(eBattleType type) {
    const auto found = std::ranges::find(Dungeons, type, [](auto& dungeon) { return dungeon.battle.type; });
    if (found != std::end(Dungeons)) return *found;
    Log::Error("Battle type {} is no dungeon", int(type));
    return Dungeons[0];
}
