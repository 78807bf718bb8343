#pragma once

#include <array>
#include <set>
#include <string>

#include "data/records/save_files.h"
#include "engine/base/geometry.h"

// What the build fixes once: its version, the keys of its save files, shared texts, colours and scales.
namespace Global {

constexpr int MajorVer = 0;
constexpr int MinorVer = 3;
constexpr int DetailVer = 0;
constexpr int SubVer = 0;
constexpr int CVer = 0;
constexpr const char* ServerType = "L";
constexpr int ServerAddressable = 3;  // number of the asset catalogue's server
constexpr char Platform = 'G';
constexpr const char* Store = "google";
constexpr int GameVer = 3;  // compared with the versions that the server accepts

// Developers go to any stage and are asked for their offline reward. What players run turns it off.
inline bool TestMode = true;

std::string AppVersion();       // 0.3.00LG
std::string AppVersionBuild();  // 0.3.0

// Localisation keys of the addresses of outside pages.
constexpr const char* MURL_Review = "url_review_g";
constexpr const char* MURL_Community = "url_community";
constexpr const char* MURL_Terms = "url_terms";
constexpr const char* MURL_ShopTerms = "url_shopterms";
constexpr const char* MURL_Privacy = "url_privacy";
// The address of the advertisers' consent list; this build has none.
constexpr const char* MURL_EEA = "";

// Localisation keys of common buttons and messages.
constexpr const char* STR_OK = "all_ok";
constexpr const char* STR_YES = "all_yes";
constexpr const char* STR_NO = "all_no";
constexpr const char* STR_CANCEL = "all_cancel";
constexpr const char* STR_MIN = "all_min";
constexpr const char* STR_MAX = "all_max";
constexpr const char* STR_SET = "all_set";
constexpr const char* STR_CONFIRM = "all_confirm";
constexpr const char* STR_REWARD = "all_reward";
constexpr const char* STR_REWARDGET = "all_rewardget";
constexpr const char* STR_USE = "all_use";
constexpr const char* STR_Saved = "msg_saved";
constexpr const char* STR_Applied = "msg_applied";
constexpr const char* STR_NoGoods = "msg_nogood";
constexpr const char* STR_NoMaterials = "msg_nomaterial";
constexpr const char* STR_NoItems = "msg_noitem";
constexpr const char* STR_Included = "msg_included";
constexpr const char* STR_CheckNetwork = "msg_checknetwork";
constexpr const char* STR_Prepare = "msg_prepare";

// Names and keys of the save files that don't belong to one server, and keys within those that do.
constexpr const char* ES3_StartMain = "sm";
constexpr const char* ES3_Login = "login";
constexpr const char* ES3_Language = "language";
constexpr const char* ES3_Bgm = "bgm";
constexpr const char* ES3_BgmVol = "bgmvol";
constexpr const char* ES3_EfcVol = "efcvol";
constexpr const char* ES3_UiVol = "uivol";
constexpr const char* ES3_VoiceVol = "voicevol";
constexpr const char* ES3_Zoom = "zoom";
constexpr const char* ES3_Shake = "shake";
constexpr const char* ES3_DamageText = "dmgtxt";
constexpr const char* ES3_SkillEffect = "skilleffect";
constexpr const char* ES3_LowOption = "lowoption";
constexpr const char* ES3_AutoSleep = "autosleep";
constexpr const char* ES3_Notify = "notify";
constexpr const char* ES3_NightNotify = "nightNotify";
constexpr const char* ES3_TestMod = "testmod";
constexpr const char* ES3_OpenApp = "openapp";
constexpr const char* ES3_ArmorRarity = "armorrarities";
constexpr const char* ES3_PetSpiritRarity = "psrarities";
constexpr const char* ES3_ChatBlock = "chatblock";
constexpr const char* ES3_AutoSkill = "autoskill";
constexpr const char* ES3_BookLocal = "localsave";
constexpr const char* ES3_BookSave = "nextsave";

// The files of the chosen server's player; see SaveFiles.
inline const std::string& es3Server = SaveFiles::server;
inline const std::string& es3Goods = SaveFiles::goods;
inline const std::string& es3GoodsUsed = SaveFiles::goodsUsed;
inline const std::string& es3Box = SaveFiles::box;
inline const std::string& es3PlayData = SaveFiles::playData;
inline const std::string& es3Record = SaveFiles::record;
inline const std::string& es3Awaken = SaveFiles::awaken;
inline const std::string& es3Pass = SaveFiles::pass;
inline const std::string& es3Book = SaveFiles::book;
inline const std::string& es3AdBuff = SaveFiles::adBuff;
void SetPrefsServer(int n);

inline const BigInt Bi10_6 = BigInt::PowerOfTen(6);
inline const BigInt Bi10_12 = BigInt::PowerOfTen(12);
inline const BigInt Bi10_18 = BigInt::PowerOfTen(18);
inline const BigInt Bi10_24 = BigInt::PowerOfTen(24);
inline const BigInt Bi10_30 = BigInt::PowerOfTen(30);

// Scales and places.
constexpr float MultiSize = 0.75f;
constexpr float DispSize = 0;
constexpr Vec3 V3_1(1, 1, 1);
constexpr Vec3 V3_1Rev(-1, 1, 1);
constexpr Vec3 V3_Creature(MultiSize, MultiSize, MultiSize);
constexpr Vec3 V3_CreatureRev(-MultiSize, MultiSize, MultiSize);
constexpr Vec3 V3_1G(DispSize, DispSize, DispSize);
constexpr Vec3 oneRev(-1, 1, 1);             // companions and summons that face left
constexpr Vec3 V3_001(0.01f, 0.01f, 0.01f);  // pets and guardians
constexpr Vec3 V3_001XRev(-0.01f, 0.01f, 0.01f);
constexpr Vec3 V3_Camera(0, 1.5f, -2);  // the camera's rest after a shake
constexpr Vec3 V3_RotRev(0, 180, 0);    // turns a creature around

constexpr Color CLR_Afternoon_Out = Color::Bytes(142, 96, 73);
constexpr Color CLR_Night_Out = Color::Bytes(64, 90, 133);
constexpr Color CLR_DropDisable = Color::Bytes(255, 255, 255).WithAlpha(0.25f);
constexpr Color CLR_Trans = Color::Bytes(255, 255, 255, 0);
constexpr Color CLR_Black = Color::Bytes(0, 0, 0);
constexpr Color CLR_White = Color::Bytes(255, 255, 255);
constexpr Color CLR_WhiteHalf = Color::Bytes(255, 255, 255).WithAlpha(0.5f);
constexpr Color CLR_Gray = Color::Bytes(151, 151, 151);
constexpr Color CLR_DarkGray = Color::Bytes(115, 115, 115);
constexpr Color CLR_DarkGray2 = Color::Bytes(93, 93, 93);
constexpr Color CLR_Red = Color::Bytes(196, 5, 5);
constexpr Color CLR_TextPureYellow = Color::Bytes(253, 255, 82);
constexpr Color CLR_TextLightYellow = Color::Bytes(255, 248, 170);
constexpr Color CLR_TextYellow = Color::Bytes(255, 233, 109);
constexpr Color CLR_TextRed = Color::Bytes(255, 114, 114);
constexpr Color CLR_PresetEmpty = Color::Bytes(179, 179, 179);
constexpr Color CLR_FrontNotHave = Color::Bytes(255, 255, 255).WithAlpha(0.5f);
constexpr Color CLR_BackPetSpirit = Color::Bytes(172, 56, 217);
constexpr Color CLR_BackCos = Color::Bytes(156, 200, 255);
constexpr Color CLR_Empty = Color::Bytes(0, 0, 0, 0);
constexpr Color CLR_Mint = Color::Bytes(56, 240, 216);
constexpr Color CLR_GrayPanel = Color::Bytes(103, 103, 103, 191);
constexpr Color CLR_OrangePanel = Color::Bytes(254, 206, 60, 160);
constexpr Color CLR_BluePanel = Color::Bytes(0, 140, 255, 160);
constexpr Color CLR_WaveProgress = Color::Bytes(255, 255, 255);

// By rarity number, if not said otherwise.
// Behind icons of goods and abilities.
inline constexpr std::array<Color, 8> CLR_RarityBack = {
    Color::Bytes(255, 206, 65),  Color::Bytes(232, 232, 232), Color::Bytes(255, 245, 150),
    Color::Bytes(203, 255, 150), Color::Bytes(133, 212, 250), Color::Bytes(219, 123, 253),
    Color::Bytes(255, 181, 93),  Color::Bytes(255, 117, 109)};
inline constexpr std::array<Color, 8> CLR_RarityFront = {
    Color::Bytes(255, 205, 243), Color::Bytes(123, 123, 123), Color::Bytes(215, 150, 18),
    Color::Bytes(116, 170, 14),  Color::Bytes(49, 110, 199),  Color::Bytes(124, 30, 146),
    Color::Bytes(203, 75, 9),    Color::Bytes(157, 29, 32)};
// Gradation of armour and supply cards.
inline constexpr std::array<Color, 8> CLR_RarityGra = {
    Color::Bytes(102, 102, 102), Color::Bytes(102, 102, 102), Color::Bytes(105, 105, 30),
    Color::Bytes(78, 105, 43),   Color::Bytes(54, 101, 120),  Color::Bytes(117, 39, 116),
    Color::Bytes(134, 140, 7),   Color::Bytes(158, 26, 0)};
// Name plate of armour and supply cards.
inline constexpr std::array<Color, 8> CLR_RarityTitle = {
    Color::Bytes(142, 141, 133), Color::Bytes(142, 141, 133), Color::Bytes(184, 186, 69),
    Color::Bytes(124, 156, 38),  Color::Bytes(58, 131, 136),  Color::Bytes(207, 81, 205),
    Color::Bytes(237, 215, 90),  Color::Bytes(230, 71, 60)};
// Title names, by a title's grade.
inline constexpr std::array<Color, 6> CLR_Title = {Color::Bytes(213, 213, 213), Color::Bytes(255, 161, 86),
                                                   Color::Bytes(118, 194, 255), Color::Bytes(203, 255, 150),
                                                   Color::Bytes(230, 80, 81),   Color::Bytes(255, 245, 150)};

// Letters by rarity number.
inline constexpr std::array<const char*, 8> STR_Rarity = {"", "D", "C", "B", "A", "S", "SS", "SR"};
// Letters of the night survival's grades, from grade 1 on.
inline constexpr std::array<const char*, 22> STR_Rarity_Miner = {
    "F", "D-", "D",  "D+", "C-", "C",   "C+", "B-",  "B",   "B+", "A-",
    "A", "A+", "S-", "S",  "S+", "SS-", "SS", "SS+", "SR-", "SR", "SR+"};

float GetWaitSecond(int n);
int IntPow(int value, unsigned pow);  // wraps around where the result doesn't fit
// The rarity numbers in a mask of fRangeRarity.
std::set<int> GetRarityList(int mask);

}  // namespace Global
