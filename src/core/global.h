#pragma once

#include <array>
#include <string>

#include "data/records/game_version.h"
#include "data/records/save_files.h"
#include "engine/base/geometry.h"

// Values for the whole game: its version, switches for developers, the keys of its save files, and the colors
// of rarities and titles.
namespace Global {

constexpr int MajorVersion = 0;
constexpr int MinorVersion = 3;
constexpr int DetailVersion = 0;
constexpr int SubVersion = 0;
constexpr const char* ServerType = "L";  // The kind of server, as a letter in AppVersion.
constexpr int CatalogServer = 3;         // The server from which a released client downloads assets.
constexpr char Platform = 'G';
constexpr int GameVersion = ProtocolVersion;  // Compared with the versions that the server accepts.

// Loads the developers' screens, unlocks all stages, and offers an offline reward at each start. Off in a
// release.
inline bool TestMode = true;
// Skips terms, title and prologue, for developers.
inline bool SkipTitle = false;

std::string AppVersion();       // 0.3.00LG
std::string AppVersionBuild();  // 0.3.0

constexpr const char* CheckNetworkKey = "msg_checknetwork";  // The text shown while the device is offline.

// The save file of this device's settings, which hold on every server. It lies beside the servers' folders.
constexpr const char* DeviceFile = "../settings";
// The name of the title screen's save file, and keys in other save files.
constexpr const char* StartFile = "sm";
constexpr const char* LoginKey = "login";
constexpr const char* LanguageKey = "language";
constexpr const char* MusicKey = "bgm";
constexpr const char* ZoomKey = "zoom";
constexpr const char* ArmorRarityKey = "armorrarities";
constexpr const char* ChatBlockKey = "chatblock";
constexpr const char* AutoSkillKey = "autoskill";

// The save file of the settings that differ between servers. Its name contains the selected server.
inline const std::string& ServerFile = SaveFiles::settingsPerServer;
void SelectServerFiles(int server);  // Sets the names in SaveFiles to those of this server.

// The index in the tables of rarities is the rarity; 0 is for what has none. The light colors are for texts
// and for the ring around the player's hero when he uses a skill, the dark ones for daily gifts.
inline constexpr std::array<Color, 8> RarityLightColors = {
    Color::Bytes(255, 206, 65),  Color::Bytes(232, 232, 232), Color::Bytes(255, 245, 150),
    Color::Bytes(203, 255, 150), Color::Bytes(133, 212, 250), Color::Bytes(219, 123, 253),
    Color::Bytes(255, 181, 93),  Color::Bytes(255, 117, 109)};
inline constexpr std::array<Color, 8> RarityDarkColors = {
    Color::Bytes(255, 205, 243), Color::Bytes(123, 123, 123), Color::Bytes(215, 150, 18),
    Color::Bytes(116, 170, 14),  Color::Bytes(49, 110, 199),  Color::Bytes(124, 30, 146),
    Color::Bytes(203, 75, 9),    Color::Bytes(157, 29, 32)};

// The index is a title's grade, which tells how hard it is to get, from 1 on.
inline constexpr std::array<Color, 6> TitleColors = {
    Color::Bytes(213, 213, 213), Color::Bytes(255, 161, 86), Color::Bytes(118, 194, 255),
    Color::Bytes(203, 255, 150), Color::Bytes(230, 80, 81),  Color::Bytes(255, 245, 150)};

inline constexpr std::array<const char*, 8> RarityLetters = {"", "D", "C", "B", "A", "S", "SS", "SR"};

}  // namespace Global
