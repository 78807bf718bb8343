#pragma once

#include <string>

// The device's clipboard, which all programs share.
namespace Clipboard {

void Copy(const std::string& text);
std::string Text();

}  // namespace Clipboard
