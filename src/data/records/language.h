#pragma once

// The languages of the game. The numbers are saved.
enum class eLanguage { English = 10, Japanese = 22, Korean = 23, ChineseTraditional = 41 };
