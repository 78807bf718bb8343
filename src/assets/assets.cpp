/*
 * Loads the game's content in the background and finds sprites by type, id or name. Init requests
 * a download for each label, the first label starts the atlases, and each finished load lowers the
 * counter behind LoadingCount. The getters turn an id into a sprite's name and look it up in one
 * atlas of a shared array. They return null until that atlas has arrived, so screens that need
 * icons have to wait for the loads. Close empties the array and allows another Init.
 */
#include "assets/assets.h"

#include <array>
#include <map>

#include "core/localization_text.h"
#include "data/records/goods.h"
#include "platform/asset_catalog.h"
#include "store/families/armor.h"
#include "store/families/goods.h"
#include "store/families/weapons.h"

namespace Assets {

namespace {

// The parts into which the content is divided. The icons come with the first.
constexpr const char* Labels[] = {"BASE", "BG",  "BGM", "CLOTH", "EVENT", "IMG",
                                  "AREA", "MON", "PET", "SPINE", "WEAPON"};

// The values are indexes into atlases and AtlasNames, so a new entry needs its name at the same
// position there. Goods is 11, the position of "goodsicon".
enum IconAtlas { Bag, Book, Costume, Enhance, Grade, Pet, PetType, Player, Skill, Banner, Panel, Goods };
// First the atlases of IconAtlas, in the same order. The rest are only loaded early, so that no screen has to
// wait for them.
constexpr const char* AtlasNames[] = {
    "atlasBagIcon",      "atlasBookIcon", "atlasCosIcon",    "atlasEnhanceIcon", "atlasGradeIcon",
    "atlasPetIcon",      "atlasPetType",  "atlasPlayerIcon", "atlasSkillIcon",   "atlasBanner",
    "atlasDungeonPanel", "goodsicon",     "masks",           "skills",           "night",
    "nightCards",        "large",         "atlasGuild",      "atlasGuildLarge",  "atlasShopIcon",
    "cosweapon",         "maskParts"};

// The game can start when all loads but one are complete.
constexpr int LoadsToWaitFor = std::size(Labels) + std::size(AtlasNames) - 1;

// The icon for a whole type of goods has the type plus this number as its key.
constexpr int SharedIconOffset = 1000000;

std::array<AtlasRef, std::size(AtlasNames)> atlases;
bool started = false;
int loadingCount = LoadsToWaitFor;

// The atlases can finish in any order, so each callback keeps its own copy of i and fills its own
// slot.
void LoadIcons() {
    for (size_t i = 0; i < atlases.size(); ++i)
        Pictures::LoadAtlasAsync(AtlasNames[i], [i](AtlasRef atlas) {
            atlases[i] = std::move(atlas);
            --loadingCount;
        });
}

// Doesn't ask the atlas whether it has the name, so it suits icons that are expected to exist.
// FindIcon is for those that may be missing.
SpriteRef Icon(IconAtlas kind, std::string_view name) {
    const AtlasRef& atlas = atlases[kind];
    return atlas ? atlas->Get(name) : nullptr;
}
SpriteRef Icon(IconAtlas kind, int id) {
    return Icon(kind, std::to_string(id));
}
// Returns an icon, or null without a warning if there is none.
SpriteRef FindIcon(IconAtlas kind, std::string_view name) {
    const AtlasRef& atlas = atlases[kind];
    return atlas && atlas->Has(name) ? atlas->Get(name) : nullptr;
}

// The first letter of an armor icon's name, for each part of the armor. The rarity follows it.
constexpr const char* ArmorPrefixes[] = {"c", "u", "b", "h", "v", "g"};

// The types from ArmorCap to ArmorGlove have to be consecutive and in the order of the prefixes.
// ArmorCap + 2 with rarity 4 gives "b4".
SpriteRef ArmorIcon(int type, int rarity) {
    return GetBagIcon(ArmorPrefixes[type - GoodsType::ArmorCap] + std::to_string(rarity));
}

constexpr int TopRarity = 7;  // Weapons of this rarity have an icon each.

// Below the top rarity all weapons of a rarity share an icon: rarity 3 gives 3, whatever the id. A
// weapon of rarity 7 with the id 95 gives 95. An id of 0 or less gives 0 without a look at the
// records.
int WeaponIconNumber(int id) {
    if (id <= 0) return 0;
    const int rarity = DataHandler::GetWeaponRarity(id);
    return rarity < TopRarity ? rarity : id;
}

bool IsArmor(int type) {
    return type >= GoodsType::ArmorCap && type <= GoodsType::ArmorGlove;
}

}  // namespace

void Init(int server) {
    // Until Close is called, further calls do nothing, even with another server.
    if (started) return;
    started = true;
    Service<AssetCatalog>::Get().SelectServer(server);
    for (const char* label : Labels)
        Service<AssetCatalog>::Get().Download(label, [first = label == Labels[0]] {
            // The counter can't reach zero before the atlases are requested, because the other ten
            // labels only take it from 32 to 22.
            if (first) LoadIcons();
            --loadingCount;
        });
}

// Starts at 32, which is 11 labels and 22 atlases less one. At zero one load is still open, and
// that one takes the counter to -1, so a caller has to accept negative values as well.
int LoadingCount() {
    return loadingCount;
}

void Close() {
    atlases = {};
    started = false;
    loadingCount = LoadsToWaitFor;
}

// A negative id of a pet spirit or a box means the type as a whole and gives the shared icon. For
// type 40 its key would be 1000040. An unknown box gives null.
SpriteRef GetIcon(int type, int id) {
    switch (type) {
        case GoodsType::Currency: return GetGoodsIcon(id);
        case GoodsType::Weapon: return GetBagIcon("wp" + std::to_string(WeaponIconNumber(id)));
        case GoodsType::Treasure: return GetBagIcon("trs" + std::to_string(id));
        case GoodsType::Pet: return GetPetIcon(id);
        case GoodsType::PetSpirit: return id < 0 ? GetGoodsIcon(SharedIconOffset + type) : GetPetIcon(id);
        case GoodsType::ActiveSkill: return GetSkillActiveIcon(id);
        case GoodsType::PassiveSkill: return GetSkillPassiveIcon(id);
        case GoodsType::Outfit: return GetCostumeClothIcon(id);
        case GoodsType::WeaponSkin: return GetCostumeWeaponIcon(id);
        case GoodsType::Box: {
            if (id < 0) return GetGoodsIcon(SharedIconOffset + type);
            const dBox* box = DataHandler::GetBox(id);
            return box ? GetBagIcon(box->path) : nullptr;
        }
        case GoodsType::Icon: return GetPlayerIcon(id);
        default:
            // Armor without a positive id gets the icon of rarity 0. Types that have no case here
            // fall back to their shared icon, whatever the id.
            if (IsArmor(type)) return ArmorIcon(type, id > 0 ? DataHandler::GetArmorRarityById(id) : 0);
            return GetGoodsIcon(SharedIconOffset + type);
    }
}

// For weapons and armor the given rarity replaces the id, so no record is read. Icon gives the
// shared icon of its type, and the remaining types ignore the rarity.
SpriteRef GetIcon(int type, int id, int rarity) {
    if (type == GoodsType::Weapon) return GetBagIcon("wp" + std::to_string(rarity));
    if (IsArmor(type)) return ArmorIcon(type, rarity);
    if (type == GoodsType::Icon) return GetGoodsIcon(SharedIconOffset + type);
    return GetIcon(type, id);
}

SpriteRef GetGoodsIcon(int key) {
    return FindIcon(Goods, std::to_string(key));
}
SpriteRef GetBagIcon(std::string_view name) {
    return Icon(Bag, name);
}
// content/art/atlases/atlasSkillIcon.xml explains the numbers that are added to an id.
SpriteRef GetSkillActiveIcon(int id) {
    return Icon(Skill, id);
}
// The four kinds of skill icons share one atlas, and the added numbers keep them apart. Id 12 is
// looked up as 12 or 512 for an active skill and as 1012 or 1512 for a passive one. Ids have to
// stay below 500 for this.
SpriteRef GetSkillPassiveIcon(int id) {
    return Icon(Skill, id + 1000);
}
SpriteRef GetSmallSkillActiveIcon(int id) {
    return Icon(Skill, id + 500);
}
SpriteRef GetSmallSkillPassiveIcon(int id) {
    return Icon(Skill, id + 1500);
}
// Clothes and weapon skins share an atlas, so the letter separates equal ids: 5 is "c5" here and
// "w5" for a weapon skin.
SpriteRef GetCostumeClothIcon(int id) {
    return Icon(Costume, "c" + std::to_string(id));
}
SpriteRef GetCostumeWeaponIcon(int id) {
    return Icon(Costume, "w" + std::to_string(id));
}
SpriteRef GetPetIcon(int id) {
    return Icon(Pet, id);
}
SpriteRef GetPetTypeIcon(int type) {
    return Icon(PetType, type);
}
SpriteRef GetPlayerIcon(int id) {
    return Icon(Player, id);
}
SpriteRef GetBookIcon(int id) {
    return Icon(Book, id);
}
SpriteRef GetEnhanceIcon(int id) {
    return Icon(Enhance, id);
}
SpriteRef GetGradeIcon(int frame) {
    return Icon(Grade, frame);
}
// The letters lie in the same atlas as the frames, at an offset of 300: rarity 4 is looked up as
// 304.
SpriteRef GetGradeLetterIcon(int rarity) {
    return Icon(Grade, rarity + 300);
}

SpriteRef GetLockIcon(bool locked) {
    return GetGoodsIcon(locked ? -101 : -100);
}

SpriteRef GetTicketIcon(eBattleType type) {
    static const std::map<eBattleType, int> tickets = {
        {eBattleType::GoldDungeon, GoodsType::GoldVaultTicket},
        {eBattleType::EnhanceStoneDungeon, GoodsType::StoneQuarryTicket},
        {eBattleType::PetDungeon, GoodsType::PetMeadowTicket},
        {eBattleType::AwakenStoneDungeon, GoodsType::BoltFactoryTicket},
        {eBattleType::RelicDungeon, GoodsType::MaskTempleTicket},
        {eBattleType::Pvp, GoodsType::ArenaTicket},
        {eBattleType::Sos, GoodsType::RaidTicket}};
    const auto found = tickets.find(type);
    // A battle type that isn't in the table gives null.
    return found == tickets.end() ? nullptr : GetGoodsIcon(SharedIconOffset + found->second);
}

SpriteRef GetBanner(std::string_view name) {
    return FindIcon(Banner, name);
}

// Tries the banner of the language first: "sale" becomes "saleko" for KO. If that one is missing,
// or the language has no ending here, the plain name is used.
SpriteRef GetLocalizedBanner(std::string_view name) {
    constexpr std::pair<std::string_view, std::string_view> endings[] = {
        {"KO", "ko"}, {"JA", "ja"}, {"TW", "tw"}};
    for (const auto& [language, ending] : endings)
        if (language == LocalizationText::GetLanguage())
            if (SpriteRef banner = GetBanner(std::string(name).append(ending))) return banner;
    return GetBanner(name);
}

SpriteRef GetDungeonPanel(eBattleType type) {
    static const std::map<eBattleType, const char*> names = {
        {eBattleType::Stage, "Stage"},
        {eBattleType::GoldDungeon, "GoldDungeon"},
        {eBattleType::EnhanceStoneDungeon, "EnhanceStoneDungeon"},
        {eBattleType::PetDungeon, "PetDungeon"},
        {eBattleType::AwakenStoneDungeon, "AwakenStoneDungeon"},
        {eBattleType::AwakenDungeon, "AwakenDungeon"},
        {eBattleType::RobotDungeon, "RobotDungeon"},
        {eBattleType::RelicDungeon, "RelicDungeon"},
        {eBattleType::Pvp, "Pvp"},
        {eBattleType::Sos, "Sos"},
        {eBattleType::Arcade, "Arcade"},
        {eBattleType::HordeNight, "HordeNight"},
        {eBattleType::Tower, "Tower"}};
    const auto found = names.find(type);
    SpriteRef panel = found == names.end() ? nullptr : FindIcon(Panel, found->second);
    // A type without a name and a name without a sprite both end with this panel, so the result is
    // null only if this one can't be found either.
    return panel ? panel : FindIcon(Panel, "GoldDungeon");
}

// Three tiers share a picture, and tiers count from 1: 1 to 3 give "1", and 4 to 6 give "2".
SpriteRef GetDungeonTier(int tier) {
    return FindIcon(Panel, std::to_string((tier - 1) / 3 + 1));
}
// The place within the group of three, counted from 0. Tier 5 gives "n1" and belongs to picture
// "2".
SpriteRef GetDungeonTierNumeral(int tier) {
    return FindIcon(Panel, "n" + std::to_string((tier - 1) % 3));
}

}  // namespace Assets
