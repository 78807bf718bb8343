/*
 * Holds shared literals and computes nothing: some are shown as they are, some are patterns to
 * fill, and some are keys to look up first. A constant has to be used according to its kind, since
 * a key or an unfilled pattern would otherwise reach the screen.
 */
#pragma once

// Short texts, formats and keys that many screens share.
namespace FormatString {

// Short texts.
constexpr const char* Blank = " ";
constexpr const char* Slash = " / ";
constexpr const char* Ellipsis = "...";
constexpr const char* Hyphen = "-";
constexpr const char* Plus = "+";
// The trailing space separates the arrow from the number that follows.
constexpr const char* Risen = "▲ ";
constexpr const char* Fallen = "▼ ";
constexpr const char* RankPoints = " RP";
constexpr const char* LevelPrefix = "Lv.";
constexpr const char* VersionPrefix = "Ver.";
constexpr const char* Miss = "MISS";

// Time and date formats.
constexpr const char* SecondsSuffix = "s";
// Hours take at least two digits and are grouped by thousands; minutes and seconds are padded to
// two.
constexpr const char* TimeFormat = "{0:#,00}:{1:00}:{2:00}";
// The zone is a literal label and converts nothing, so the time must already be on that clock.
constexpr const char* DateFormat = "yy-MM-dd (UTC-4)";
constexpr const char* DateAndTimeFormat = "yy-MM-dd HH:mm\n(UTC-4)";
constexpr const char* ClockTimeFormat = "HH:mm (UTC-4)";

// Localisation keys of time texts.
constexpr const char* MinutesLeftKey = "dtleft_m";
constexpr const char* HoursLeftKey = "dtleft_h";
constexpr const char* MinutesShortKey = "dtleft_m_noleft";
constexpr const char* HoursShortKey = "dtleft_h_noleft";
constexpr const char* DaysLeftKey = "dtleft_d";
constexpr const char* ExactHoursLeftKey = "dtleft_hms";
constexpr const char* ExactDaysLeftKey = "dtleft_dhms";
constexpr const char* OnlineKey = "dtago_con";
constexpr const char* WithinAnHourKey = "dtago_inh";
constexpr const char* JustNowKey = "dtago_now";
constexpr const char* MinutesAgoKey = "dtago_m";
constexpr const char* HoursAgoKey = "dtago_h";
constexpr const char* DaysAgoKey = "dtago_d";

// Rich-text colours and count formats.
constexpr const char* ColorEnd = "</color>";
constexpr const char* RedZero = "<color=#FF7272>0</color>";
constexpr const char* CountPer = "{0}/{1}";
// Only the first value is coloured; the slash and the second stay outside the tag.
constexpr const char* CountPerRed = "<color=#FF7272>{0}</color>/{1}";
constexpr const char* CountPerOrangeBlank = "<color=#F95E00>{0}</color> / {1}";
constexpr const char* CountPerBlank = "{0} / {1}";
constexpr const char* CountPerBracket = "({0}/{1})";

// Prices, stages, and what localisation keys of families begin with.
constexpr const char* AreaStageNoWave = "{0:#,0}-{1}";
constexpr const char* EffectTitle = "efc";
constexpr const char* DebuffTitle = "debuff";
constexpr const char* ConditionTitle = "cond";
constexpr const char* ActiveSkillTitle = "activedesc";

// Chat colours (RGBA in hex).
constexpr const char* ChatPurple = "#B0A0FFFF";
constexpr const char* ChatYellow = "#FFF284FF";

}  // namespace FormatString
