#include "data/records/save_files.h"

#include <cctype>

namespace SaveFiles {

std::string server, goods, goodsUsed, box, playData, record, awaken, pass, book, adBuff;

namespace {

struct Name {
    const char* start;
    std::string* name;
};
const Name Names[] = {
    {"sv", &server}, {"pg", &goods},    {"pgu", &goodsUsed}, {"pb", &box},    {"pd", &playData},
    {"pr", &record}, {"cawa", &awaken}, {"cps", &pass},      {"book", &book}, {"ab", &adBuff},
};

int chosen = 0;
bool closed = false;

std::string Aside(const std::string& file, std::string_view userCode) {
    std::string name = file + '_';
    for (const unsigned char c : userCode) name += std::isalnum(c) ? char(c) : '-';
    return name;
}

}  // namespace

void SetServer(int number) {
    closed = false;
    chosen = number;
    for (auto& file : Names) *file.name = file.start + std::to_string(number);
}

int Server() {
    return chosen;
}

void Delete(int number) {
    for (auto& file : Names) Saves().DeleteFile(file.start + std::to_string(number));
}

void SetAside(std::string_view userCode) {
    for (auto& file : Names) Saves().RenameFile(*file.name, Aside(*file.name, userCode));
}

void BringBack(std::string_view userCode) {
    for (auto& file : Names) Saves().RenameFile(Aside(*file.name, userCode), *file.name);
}

void Close() {
    closed = true;
}

bool Closed() {
    return closed;
}

}  // namespace SaveFiles
