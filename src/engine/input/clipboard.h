#pragma once

#include <string>

// What was copied last, also in other programs.
namespace Clipboard {

void Copy(const std::string& text);
std::string Text();

}  // namespace Clipboard
