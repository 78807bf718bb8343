#pragma once

#include "data/records/language.h"

// The language of the game's texts.
namespace Language {

eLanguage OfDevice();
eLanguage Saved();                      // The device's language at the first start.
void Apply(eLanguage language);         // Until the game ends.
void ApplyAndSave(eLanguage language);  // Also for later starts.

}  // namespace Language
