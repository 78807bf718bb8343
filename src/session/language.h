#pragma once

#include "data/records/language.h"

// The language of the game's texts.
namespace Language {

eLanguage OfDevice();
eLanguage Saved();                      // Returns the device's language at the first start.
void Apply(eLanguage language);         // Lasts until the game ends.
void ApplyAndSave(eLanguage language);  // Lasts for later starts, too.

}  // namespace Language
