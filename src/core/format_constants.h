#pragma once

// Short texts, formats and keys that many screens share.
namespace FormatString {

// Short texts.
constexpr const char* Blank = " ";
constexpr const char* Slash = " / ";
constexpr const char* Ellipsis = "...";
constexpr const char* Hyphen = "-";
constexpr const char* Plus = "+";
constexpr const char* Risen = "▲ ";
constexpr const char* Fallen = "▼ ";
constexpr const char* RankPoints = " RP";
constexpr const char* LevelPrefix = "Lv.";
constexpr const char* VersionPrefix = "Ver.";
constexpr const char* Miss = "MISS";

// Number formats.
constexpr const char* FloatPer0 = "{0:0%}";
constexpr const char* FloatPer1 = "{0:0.0%}";
constexpr const char* FloatPer2 = "{0:0.00%}";
constexpr const char* FloatPer3 = "{0:0.000%}";

// Time and date formats.
constexpr const char* TimeSec = "s";
constexpr const char* TimeHMS = "{0:#,00}:{1:00}:{2:00}";
constexpr const char* TimeHMS_Space = "{0:#,00} : {1:00} : {2:00}";
constexpr const char* DtShowLine1 = "yy-MM-dd (UTC-4)";
constexpr const char* DtShowLine2 = "yy-MM-dd HH:mm\n(UTC-4)";
constexpr const char* DtShowClock1 = "HH:mm (UTC-4)";

// Localisation keys of time texts.
constexpr const char* DtLeftM = "dtleft_m";
constexpr const char* DtLeftH = "dtleft_h";
constexpr const char* DtLeftMNoLeft = "dtleft_m_noleft";
constexpr const char* DtLeftHNoLeft = "dtleft_h_noleft";
constexpr const char* DtLeftD = "dtleft_d";
constexpr const char* DtLeftHMS = "dtleft_hms";
constexpr const char* DtLeftDHMS = "dtleft_dhms";
constexpr const char* DtAgoConnect = "dtago_con";
constexpr const char* DtAgoInHour = "dtago_inh";
constexpr const char* DtAgoNow = "dtago_now";
constexpr const char* DtAgoMin = "dtago_m";
constexpr const char* DtAgoHour = "dtago_h";
constexpr const char* DtAgoDay = "dtago_d";

// Rich-text colours and count formats.
constexpr const char* ColorEnd = "</color>";
constexpr const char* ColorRed0 = "<color=#FF7272>0</color>";
constexpr const char* CountPer = "{0}/{1}";
constexpr const char* CountPerRed = "<color=#FF7272>{0}</color>/{1}";
constexpr const char* CountPerRedBlank = "<color=#FF7272>{0}</color> / {1}";
constexpr const char* CountPerRed2Blank = "<color=#F95E00>{0}</color> / {1}";
constexpr const char* CountPerBlank = "{0} / {1}";
constexpr const char* CountPerBracket = "({0}/{1})";

// Prices, stages, and what localisation keys of families begin with.
constexpr const char* AreaStageNoWave = "{0:#,0}-{1}";
constexpr const char* EffectTitle = "efc";
constexpr const char* DebuffTitle = "debuff";
constexpr const char* CondDesc = "cond";
constexpr const char* SkillActiveDesc = "activedesc";

// Chat colours (RGBA in hex).
constexpr const char* ChatPurple = "#B0A0FFFF";
constexpr const char* ChatYellow = "#FFF284FF";

}  // namespace FormatString
