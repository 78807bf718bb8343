#pragma once

#include "engine/base/geometry.h"

// The colors of texts, by what they mean.
namespace TextColors {

constexpr Color Plain = Color::White();
constexpr Color Value = Color::Hex(0xffe36e);  // Something that the player has or has selected.
constexpr Color Note = Color::Hex(0xa8dcff);   // Adds to a plain text, such as a level beside a name.
constexpr Color Faint = Color::Hex(0xa9b2e6);  // Less important, such as a hint or what the player lacks.
constexpr Color Better = Color::Hex(0x92e95c);
constexpr Color Worse = Color::Hex(0xff7a6e);

// The tint of a row or a picture that is of no use now, such as a locked, finished or sold-out one.
constexpr Color LockedPicture = Color::Hex(0x8c7f80);
// The tint of a picture of something that the player doesn't own yet. Only its outline can be seen.
constexpr Color Silhouette = Color::Hex(0x14122a);
// The same for a picture that would be all black then, because it fills its tile or lies on a dark row.
constexpr Color HalfShadow = Color::Hex(0x7a7890);

}  // namespace TextColors
