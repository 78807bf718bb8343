#pragma once

#include <cstddef>

// Returns how often this program has allocated memory with `new`.
size_t Allocations();
