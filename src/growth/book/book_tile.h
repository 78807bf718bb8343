#pragma once

#include <string>

class Gauge;
class GoodsItem;
struct dBook;

// Draws entries of the monster book for all screens that show them.
namespace BookTile {

void DrawPicture(GoodsItem& tile, const dBook& book);  // A locked entry is a dark shape.
void Draw(GoodsItem& tile, const dBook& book);         // Adds the level, the lock and the red dot.
// Fills the gauge by the kills for the entry's next level, and writes `text` on it, or "Max" at the highest
// level.
void ShowKills(Gauge& gauge, const dBook& book, std::string text);
std::string UnlockText(const dBook& book);  // "Stage 3-10 must be cleared to reveal this monster."

}  // namespace BookTile
