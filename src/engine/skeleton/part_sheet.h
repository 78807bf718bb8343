#pragma once

#include <string>

#include "engine/art/palette.h"
#include "engine/draw/sprite.h"

// The parts of all figures on common pages, so that a full field is drawn in few batches. A part is a
// <symbol> of a drawing in content/skeletons/parts; its origin is the joint that it turns about. Parts are
// noted while figures load and drawn together later.
namespace PartSheet {

using TextureMaker = std::shared_ptr<Texture> (*)(const Picture& page);
void Open(std::string folder, std::string cacheFolder, TextureMaker make = Texture::Make);
// `drawing` like "slime/body"; `detail` is pixels a point. The same part is noted once.
int Note(const std::string& drawing, const Palette& palette, float detail);
void DrawNoted();
bool Drawn(int part);
const Sprite& Get(int part);  // its pivot is the joint; size in the drawing's points

}  // namespace PartSheet
