#pragma once

#include <functional>
#include <string>

#include "engine/art/palette.h"
#include "engine/draw/sprite.h"

// The parts of all figures. A part is a <symbol> of a drawing in content/skeletons/parts; its origin is the
// joint that it turns about. Parts are noted while figures load and drawn together later. Those that are seen
// get a place on a common page, so that a full field takes few batches and the other figures no memory.
namespace PartSheet {

void Open(std::string folder, std::string cacheFolder);
// `drawing` like "slime/body"; `detail` is pixels a point. The same part is noted once.
int Note(const std::string& drawing, const Palette& palette, float detail);
void DrawNoted();                           // else the first use of a part does it
void AskNoted(std::function<void()> done);  // the same beside the frame loop

bool IsDrawn(int part);
Rect Area(int part);          // around its joint, in the drawing's points
Picture Pixels(int part);     // of that area, for tools
const Sprite& Get(int part);  // its pivot is the joint; holds for this frame
// When the page is full, a new one takes its place, larger if need be. What is still seen moves there over
// some frames, and the parts of past stages go.
void BeginFrame();
void MakeRoom();  // see Graphics

}  // namespace PartSheet
