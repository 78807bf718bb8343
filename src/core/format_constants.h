#pragma once

// Short texts, formats and keys that many screens share.
namespace FormatString {

constexpr char C_Empty = 0;
constexpr char C_Blank = ' ';
constexpr char32_t C_BlankFull = 0x3000;  // as wide as an ideograph
constexpr char C_Sharp = '#';
constexpr char C_Zero = '0';
constexpr char C_Dot = '.';
constexpr char C_Percent = '%';
constexpr char C_BracketS = '(';
constexpr char C_BracketE = ')';

// Short texts.
constexpr const char* S_Empty = "";
constexpr const char* S_Blank = " ";
constexpr const char* S_BreakLine = "\n";
constexpr const char* S_UnderBar = "_";
constexpr const char* S_CommaSpace = ", ";
constexpr const char* S_SlashSpace = " / ";
constexpr const char* S_SplitDot = "・";
constexpr const char* S_Ellipsis = "...";
constexpr const char* S_Percent = "%";
constexpr const char* S_ArrowRight = " → ";
constexpr const char* S_Hypen = "-";
constexpr const char* S_HypenSpace = "- ";
constexpr const char* S_HypenPer = "-%";
constexpr const char* S_Plus = "+";
constexpr const char* S_WaveSpace = " ~ ";
constexpr const char* S_NextBlank = "▶ ";
constexpr const char* S_IncBlank = "▲ ";
constexpr const char* S_DecBlank = "▼ ";
constexpr const char* S_BlankRp = " RP";
constexpr const char* S_Dollar = "$ ";
constexpr const char* S_LargeV = "<i>V</i> ";
constexpr const char* S_SmallV = "<i>v</i> ";
constexpr const char* S_Max = "Max";
constexpr const char* S_Level = "Lv.";
constexpr const char* S_Ver = "Ver.";
constexpr const char* S_Miss = "MISS";
constexpr const char* S_PetPower = "PP";
constexpr const char* S_Colon = ":";
constexpr const char* S_BlankColon = " : ";

// Number formats.
constexpr const char* F_Int = "N0";
constexpr const char* F_Hex = "X";
constexpr const char* F_Hex2 = "X2";
constexpr const char* F_Int1 = "D1";
constexpr const char* F_Int2 = "D2";
constexpr const char* F_Int3 = "D3";
constexpr const char* F_Float1 = "N1";
constexpr const char* F_Float2 = "N2";
constexpr const char* F_Float3 = "N3";
constexpr const char* F_Float4 = "N4";
constexpr const char* IntPer1 = "{0}.{1:0}%";
constexpr const char* IntPer2 = "{0}.{1:00}%";
constexpr const char* IntPer0Comma = "{0:#,0}%";
constexpr const char* FloatPer0 = "{0:0%}";
constexpr const char* FloatPer1 = "{0:0.0%}";
constexpr const char* FloatPer2 = "{0:0.00%}";
constexpr const char* FloatPer3 = "{0:0.000%}";

// Time and date formats.
constexpr const char* TimeSec = "s";
constexpr const char* TimeBracket = "({0:#,00}:{1:00}:{2:00})";
constexpr const char* TimeDHMS = "time_dhms";
constexpr const char* TimeHMS = "{0:#,00}:{1:00}:{2:00}";
constexpr const char* TimeHMS_Space = "{0:#,00} : {1:00} : {2:00}";
constexpr const char* TimeMS = "{0:#,0}:{1:00}";
constexpr const char* DateTimeParse = "yyyy-MM-dd HH:mm:ss";
constexpr const char* TimeParse = "HH:mm:ss";
constexpr const char* DateTimeParse0 = "0000-00-00 00:00:00";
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
constexpr const char* ColorGreenStart = "<color=#8AFF00>";
constexpr const char* ColorGrayStart = "<color=#C0C0C0>";
constexpr const char* ColorRed0 = "<color=#FF7272>0</color>";
constexpr const char* CntPer = "{0}/{1}";
constexpr const char* CntPerRed = "<color=#FF7272>{0}</color>/{1}";
constexpr const char* CntPerRedBlank = "<color=#FF7272>{0}</color> / {1}";
constexpr const char* CntPerRed2Blank = "<color=#F95E00>{0}</color> / {1}";
constexpr const char* CntPerBlank = "{0} / {1}";
constexpr const char* CntPerBracket = "({0}/{1})";

// Prices, stages, and what localisation keys of families begin with.
constexpr const char* RankAddBracket = "all_rankadd";
constexpr const char* RankSubBracket = "all_ranksub";
constexpr const char* CashDLR = "＄ {0:#,0.00}";
constexpr const char* CashEUR = "€ {0:#,0.00}";
constexpr const char* CashWON = "￦ {0:#,0}";
constexpr const char* CashYEN = "￥ {0:#,0}";
constexpr const char* AreaStageNoWave = "{0:#,0}-{1}";
constexpr const char* EffectTtle = "efc";
constexpr const char* DebuffTitle = "debuff";
constexpr const char* CondDesc = "cond";
constexpr const char* SkillActiveDesc = "activedesc";

// Chat colours (RGBA in hex).
constexpr const char* ChatWhite = "#EDEDEDFF";
constexpr const char* ChatGreen = "#A5E95BFF";
constexpr const char* ChatBlue = "#4F9CD5FF";
constexpr const char* ChatPurple = "#B0A0FFFF";
constexpr const char* ChatYellow = "#FFF284FF";
constexpr const char* ChatViolet = "#D259E6FF";
constexpr const char* ChatRed = "#D74C4CFF";

}  // namespace FormatString
