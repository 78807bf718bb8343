#pragma once

#include <functional>
#include <string>

#include "engine/art/palette.h"
#include "engine/draw/sprite.h"

// The drawn parts of all figures. A part is a <symbol> of a file in content/skeletons/parts; its origin is
// the joint around which it turns. Parts are registered while figures load, and later drawn all together.
// Visible parts share a texture page, so that a full field takes few batches; parts that were never visible
// take no graphics memory.
namespace PartSheet {

void Open(std::string skeletonsFolder, std::string cacheFolder);
// Takes a drawing like "slime/body" and returns the part's index for the functions below. Equal parts have
// the same index.
int Register(const std::string& drawing, const Palette& palette, float pixelsPerPoint);
// Draws all registered parts in the background. Without this call that happens when one of them is first
// used.
void DrawRegisteredAsync(std::function<void()> done);

Rect Area(int part);  // In the drawing's points, with the joint at 0, 0.
// Returns a sprite whose pivot is the joint. The reference is only valid until the next PartSheet call.
const Sprite& GetSprite(int part);
// Called before each frame is drawn, to replace full pages: when a page is full, a new one is added, and
// parts that are still visible move to it within some frames. Then the old page is deleted, with the parts of
// earlier stages.
void BeginFrame();
void ReservePages();  // See Renderer::ReservePages.

}  // namespace PartSheet
