#pragma once

#include "engine/ui/widgets.h"

// The game's button. Besides its own picture up to any number of others follow its state, each by its tint or
// with pictures of its own: see Button::faces, and `follow` in scene files.
using ButtonQZ = Button;
