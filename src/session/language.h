#pragma once

#include "data/records/language.h"

// The language in which the player reads the game.
namespace Language {

eLanguage OfDevice();
eLanguage Saved();                // the device's at the first start
void Use(eLanguage language);     // for this run
void Choose(eLanguage language);  // for the coming ones too

}  // namespace Language
