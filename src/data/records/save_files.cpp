/*
 * Keeps the current save file names in shared strings. One table ties each string to its prefix,
 * so selecting, deleting, archiving and restoring cover the same files. SetServer must run before
 * Archive or Restore, which use the current names, while Delete builds names from its own
 * argument.
 */
#include "data/records/save_files.h"

#include <cctype>

namespace SaveFiles {

std::string settingsPerServer, goods, goodsUsed, box, playData, record, awaken, pass, book, adBuff;

namespace {

struct File {
    const char* prefix;
    std::string* name;
};
const File AllFiles[] = {
    {"sv", &settingsPerServer},
    {"pg", &goods},
    {"pgu", &goodsUsed},
    {"pb", &box},
    {"pd", &playData},
    {"pr", &record},
    {"cawa", &awaken},
    {"cps", &pass},
    {"book", &book},
    {"ab", &adBuff},
};

bool closed = false;

// Turns "pd1" and the code "a:b" into "pd1_a-b". The loop takes unsigned chars because
// std::isalnum is undefined for negative values.
std::string ArchivedFileName(const std::string& file, std::string_view userCode) {
    std::string name = file + '_';
    for (const unsigned char c : userCode) name += std::isalnum(c) ? char(c) : '-';
    return name;
}

}  // namespace

void SetServer(int server) {
    closed = false;
    for (const File& file : AllFiles) *file.name = file.prefix + std::to_string(server);
}

void Delete(int server) {
    for (const File& file : AllFiles) Saves().DeleteFile(file.prefix + std::to_string(server));
}

void Archive(std::string_view userCode) {
    for (const File& file : AllFiles) Saves().RenameFile(*file.name, ArchivedFileName(*file.name, userCode));
}

void Restore(std::string_view userCode) {
    for (const File& file : AllFiles) Saves().RenameFile(ArchivedFileName(*file.name, userCode), *file.name);
}

void Close() {
    closed = true;
}

bool IsClosed() {
    return closed;
}

}  // namespace SaveFiles
