/*
 * Reads all texts, checks them, and writes the two target files only if no check failed. Errors
 * from the packer, an empty folder and the banned words are collected and printed together, so one
 * run shows them all. It exits with 2 for a wrong number of arguments, 1 for errors or a failed
 * write, and 0 when both files are written.
 */
#include <fmt/format.h>

#include <cstdio>

#include "engine/base/files.h"
#include "tools/pack_text/text_packer.h"

namespace {

constexpr const char* BannedWords = "BanWord.xml";

std::string Read(const std::string& path) {
    std::string text;
    Files::Read(path, text);  // If that fails, the text is empty, which is reported as an error.
    return text;
}

bool Write(const std::string& path, const std::string& text) {
    const bool written = Files::Write(path, text);
    if (!written) fmt::print(stderr, "{}: can't be written\n", path);
    return written;
}

}  // namespace

// pack_text FOLDER TARGET: packs the texts of a folder into TARGET/Localization.xml and copies the banned
// words.
int main(int count, char** arguments) {
    if (count != 3) {
        fmt::print(stderr, "usage: pack_text FOLDER TARGET\n");
        return 2;
    }
    const std::string folder = arguments[1], target = arguments[2];
    TextPacker packer;
    for (const std::string& name : Files::List(folder, ".xml"))
        if (name != BannedWords) packer.Add(folder + "/" + name, Read(folder + "/" + name));
    auto errors = packer.Errors();
    if (packer.Count() == 0) errors.push_back(fmt::format("{}: no texts", folder));
    const std::string words = Read(folder + "/" + BannedWords);
    if (const auto error = BannedWordsError(words); !error.empty())
        errors.push_back(fmt::format("{}/{}: {}", folder, BannedWords, error));
    for (const auto& error : errors) fmt::print(stderr, "{}\n", error);
    if (!errors.empty()) return 1;

    Files::MakeFolder(target);
    // The banned words are written only if the packed texts were, and unchanged, just as they were
    // checked.
    const bool written =
        Write(target + "/Localization.xml", packer.Pack()) && Write(target + "/" + BannedWords, words);
    return written ? 0 : 1;
}
