#pragma once

// 100 % as a rate. Rates are in millionths.
inline constexpr int FullRate = 1'000'000;
