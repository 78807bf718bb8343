#pragma once

#include "engine/base/geometry.h"

// The colors of texts, by what they mean.
namespace Ink {

constexpr Color Plain = Color::White();
constexpr Color Value = Color::Hex(0xffe36e);  // what one has, or what is chosen
constexpr Color Note = Color::Hex(0xa8dcff);
constexpr Color Faint = Color::Hex(0xa9b2e6);  // what one hasn't yet, or no longer has
constexpr Color Better = Color::Hex(0x92e95c);
constexpr Color Worse = Color::Hex(0xff7a6e);

// For the picture of a row that can't be used yet.
constexpr Color Closed = Color::Hex(0x8c7f80);
// For a picture of what isn't owned yet: only its shape is left.
constexpr Color Shadow = Color::Hex(0x14122a);

}  // namespace Ink
