#pragma once

#include <string>

class Gauge;
class GoodsItem;
struct dBook;

// How an entry of the monster book looks wherever it is shown.
namespace BookTile {

void DrawPicture(GoodsItem& tile, const dBook& book);  // in its frame; a dark shape while it is closed
void Draw(GoodsItem& tile, const dBook& book);         // with level, lock and red dot
void ShowKills(Gauge& gauge, const dBook& book, std::string text);  // towards its next level
std::string OpeningText(const dBook& book);                         // the stage that reveals it

}  // namespace BookTile
