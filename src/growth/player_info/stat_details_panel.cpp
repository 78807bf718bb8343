/*
 * Breaks attack, health and defense down by where they come from, and lists further stats as plain
 * totals. The tables at the top say which origins appear under which effect; Draw walks through
 * them, adds up the sources of each origin and writes a line for it. The tables hold no values, so
 * each drawing shows the current totals. Bind has to run before the first Draw, as it sets the
 * four columns.
 */
#include "growth/player_info/stat_details_panel.h"

#include <vector>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/stat_line.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "ui/plan/info_lines.h"

REGISTER_COMPONENT(StatDetailsPanel)

namespace {

using enum eEffectType;
using S = StatSource;

// Sources that the player knows under one name.
struct Origin {
    const char* key;
    // Their values are added up into one line. Pets, for example, joins PetEquip and PetHave.
    std::vector<StatSource> sources;
};
// An origin isn't tied to an effect: Armor is used for attack, health and defense and gives a
// different value in each. These have to stay above the sections, which copy them during
// initialization in the order of definition.
const Origin Gold{"enhance_gold", {S::Enhance}}, Points{"enhance_lvpoint", {S::LevelPoint}},
    Armor{"bag_armor", {S::ArmorBase}}, Treasures{"bag_treasure", {S::Treasure}},
    Pets{"pet_title", {S::PetEquip, S::PetHave}}, Awakening{"enhance_awaken", {S::AwakenLevel}},
    Robots{"robot_title", {S::Robot}}, Masks{"makeup_title", {S::Makeup}}, Titles{"all_title", {S::Title}},
    Book{"book_title", {S::BookStep, S::BookSet}}, Arena{"pvp_title", {S::PvpTier}},
    Guild{"guild_title", {S::Guild}},
    Abilities{"all_extraefc", {S::ArmorExtra, S::AwakenExtra, S::WeaponExtra}},
    Night{"hordeNight_title", {S::HordeNight}}, Weapons{"bag_weapon", {S::WeaponHave}},
    Boosts{"adbuff_title", {S::AdBuff}}, Outfits{"cos_title", {S::Costume}};

// Lines for one effect. Without a heading, they directly follow what is above them.
struct Section {
    // A translation key, or null for no heading.
    const char* heading;
    eEffectType effect;
    std::vector<Origin> origins;
};
// The AtkBuff and HpBuff of boosts and outfits aren't part of the attack and health bonus, but raise the
// final values.
const std::vector<Section> AttackSections = {
    {nullptr, AtkBase, {Gold, Points, Armor}},
    {"stat_atk_per",
     AtkBuff,
     {Treasures, Pets, Awakening, Robots, Masks, Titles, Book, Arena, Guild, Abilities, Night}},
    {"stat_atk_final", AtkFinal, {Weapons}},
    {nullptr, AtkBuff, {Boosts, Outfits}}};
// HpBuff occurs twice with different origins. Outfits belong to the final value, so they must not
// be listed under the bonus as well.
const std::vector<Section> HealthSections = {
    {nullptr, HpBase, {Gold, Points, Armor}},
    {"stat_hp_per", HpBuff, {Treasures, Pets, Robots, Masks, Titles, Book, Arena, Guild, Abilities, Night}},
    {"stat_hp_final", HpBuff, {Outfits}}};
const std::vector<Section> DefenseSections = {
    {nullptr, DefBase, {Gold, Armor, Masks, Book, Abilities, Night, Pets}}};

// The order here is the order on the screen.
constexpr Stat OtherStats[] = {Stat::FinalDamage,     Stat::Pierce,       Stat::CriticalChance,
                               Stat::CriticalDamage,  Stat::AttackSpeed,  Stat::MoveSpeed,
                               Stat::DamageReduction, Stat::GoldFound,    Stat::ExperienceGained,
                               Stat::BoxesFound,      Stat::SkillDamage,  Stat::Cooldowns,
                               Stat::Healing,         Stat::NormalAttack, Stat::NormalMonsters,
                               Stat::NightDamage,     Stat::ActiveLevels, Stat::PassiveLevels};

constexpr const char* LineTemplate = "NarrowStatLine";

// Sources that add nothing yet are faint.
void WriteOrigin(InfoLines& lines, const Origin& origin, eEffectType effect) {
    constexpr int64_t tooWide = 100'000'000;  // From here on, the digits don't fit into a column.
    int64_t sum = 0;
    // A source that doesn't feed this effect should add 0, so an origin may be listed wherever one
    // of its sources counts.
    for (const StatSource source : origin.sources) sum += StatTotals::Instance.Value(source, effect);
    // Depends on the order of eEffectType: whatever lies from AtkBase to HpBase is taken for an
    // amount, so a percentage must not be inserted between them.
    const bool isAmount = effect >= AtkBase && effect <= HpBase;
    // An amount of 99,999,999 is still written in full, while 100,000,000 is shortened. Other
    // effects keep their own format, however large they are.
    const StatLine line{origin.key, isAmount && sum >= tooWide ? FormatString::TextBigNumber(sum)
                                                               : FormatString::TextEffectValue(effect, sum)};
    line.AddTo(lines, LineTemplate, sum == 0 ? TextColors::Faint : TextColors::Value);
}

void Write(InfoLines& lines, const std::vector<Section>& sections) {
    // Draw runs again on each refresh, so the old lines have to go first.
    lines.Clear();
    for (const Section& section : sections) {
        if (section.heading) lines.AddHeading(section.heading);
        for (const Origin& origin : section.origins) WriteOrigin(lines, origin, section.effect);
    }
}

}  // namespace

void StatDetailsPanel::Bind(Binder& bind) {
    bind.Part("attack/lines", attack_);
    bind.Part("health/lines", health_);
    bind.Part("defense/lines", defense_);
    bind.Part("other/lines", other_);
}

void StatDetailsPanel::Draw() {
    Write(*attack_, AttackSections);
    Write(*health_, HealthSections);
    Write(*defense_, DefenseSections);
    other_->Clear();
    // These stats show a total without origins, so they bypass Write and its sections.
    for (const Stat stat : OtherStats) StatLine::Of(stat).AddTo(*other_, LineTemplate);
}
