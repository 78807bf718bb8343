#include "data/records/save_files.h"

namespace SaveFiles {

std::string server, goods, goodsUsed, box, playData, record, awaken, pass, book, adBuff;

namespace {

struct Name {
    const char* start;
    std::string* name;
    bool player;  // goes when the player is deleted
};
const Name names[] = {
    {"sv", &server, true},   {"pg", &goods, true},  {"pgu", &goodsUsed, false}, {"pb", &box, true},
    {"pd", &playData, true}, {"pr", &record, true}, {"cawa", &awaken, true},    {"cps", &pass, true},
    {"book", &book, true},   {"ab", &adBuff, true},
};

bool closed = false;

}  // namespace

void SetServer(int number) {
    closed = false;
    for (auto& file : names) *file.name = file.start + std::to_string(number);
}

void Delete(int number) {
    for (auto& file : names)
        if (file.player) Saves().DeleteFile(file.start + std::to_string(number));
}

void Close() {
    closed = true;
}

bool Closed() {
    return closed;
}

}  // namespace SaveFiles
