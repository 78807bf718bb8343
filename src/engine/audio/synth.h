#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Makes sounds out of what content/sound holds; its README tells how the files are written. An empty answer
// comes with an error that names file, line and cause.
namespace Synth {

std::vector<int16_t> Effect(const std::string& path, std::string& error);
std::vector<int16_t> Tune(const std::string& path, const std::string& instruments, std::string& error);

}  // namespace Synth
