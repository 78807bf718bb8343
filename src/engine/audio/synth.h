#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Renders sounds from the files in content/sound, whose format is described in the README there. The samples
// alternate between left and right, with SoundRate (tone.h) a second for each side. If there are none,
// `error` names the file and the cause, and the line unless the file can't be read.
namespace Synth {

std::vector<int16_t> RenderEffect(const std::string& path, std::string& error);
std::vector<int16_t> RenderTune(const std::string& path, const std::string& instrumentsPath,
                                std::string& error);

}  // namespace Synth
