/*
 * Collects keyed texts in each language from XML files and writes them as one compact document.
 * Add parses a file and expands each series into single entries; AddEntry stores and checks them
 * one by one. Problems don't stop the work but gather in errors_, each with its file and line.
 * Entries with faulty texts stay in the table, so Pack's result counts only if there are no
 * errors. Banned words are checked on their own and leave no state behind.
 */
#include "tools/pack_text/text_packer.h"

#include <algorithm>
#include <optional>
#include <set>
#include <sstream>

#include <fmt/format.h>
#include <pugixml.hpp>

#include "engine/base/text.h"

namespace {

// A series is an element that stands for several entries, whose keys differ only in a number. This
// placeholder is replaced by the number, in the key and in the texts.
constexpr std::string_view NumberPlaceholder = "{}";
constexpr char SeriesSeparator = '|';

// Splits "a | b" into "a" and "b". An empty list gives no text at all, while "a||b" gives three
// with an empty one in the middle, which AddEntry then reports.
std::vector<std::string> SplitSeries(const std::string& list) {
    std::vector<std::string> texts;
    std::istringstream in(list);
    for (std::string text; std::getline(in, text, SeriesSeparator);) texts.emplace_back(Text::Trim(text));
    return texts;
}

std::string WithNumber(std::string text, int number) {
    for (size_t at; (at = text.find(NumberPlaceholder)) != text.npos;)
        text.replace(at, NumberPlaceholder.size(), std::to_string(number));
    return text;
}

// Returns the placeholders of a text with their formats, such as "{0:N0}", or nothing if the text has a
// stray brace.
std::optional<std::set<std::string>> Placeholders(const std::string& text) {
    std::set<std::string> found;
    for (size_t at = 0; (at = text.find_first_of("{}", at)) != text.npos;) {
        if (text.compare(at, 2, "{{") == 0 || text.compare(at, 2, "}}") == 0) {
            at += 2;
            continue;
        }
        const size_t end = text.find_first_of("{}", at + 1);
        // From an opening brace, the next brace must close it. "{0:N0} of {1}" passes and gives
        // two placeholders; "{0" and "{0{1}" don't.
        if (text[at] == '}' || end == text.npos || text[end] == '{') return std::nullopt;
        if (at + 1 == end || !std::isdigit(static_cast<unsigned char>(text[at + 1]))) return std::nullopt;
        // The set drops order and repetition, so a translation may move a placeholder or use it
        // twice.
        found.insert(text.substr(at, end - at + 1));
        at = end + 1;
    }
    return found;
}

}  // namespace

void TextPacker::Add(const std::string& fileName, const std::string& xml) {
    const auto locate = [&](ptrdiff_t offset) {
        return fmt::format("{}:{}", fileName, Text::LineAt(xml, offset));
    };
    pugi::xml_document document;
    const auto parsed =
        document.load_buffer(xml.data(), xml.size(), pugi::parse_default, pugi::encoding_utf8);
    // A file that can't be parsed adds no entries. Empty input ends here too.
    if (!parsed) {
        errors_.push_back(fmt::format("{}: {}", locate(parsed.offset), parsed.description()));
        return;
    }
    for (const auto element : document.document_element().children()) {
        const std::string location = locate(element.offset_debug());
        const std::string kind = element.name();
        const std::string key = element.attribute("name").value();
        if ((kind != "TextKey" && kind != "Series") || key.empty()) {
            errors_.push_back(fmt::format("{}: expected a TextKey or a Series with a name", location));
            continue;
        }
        Texts texts;
        // A language that is missing gives an empty text, which is reported further down.
        for (size_t i = 0; i < texts.size(); i++) texts[i] = element.child_value(Languages[i]);
        if (kind == "TextKey") {
            AddEntry(location, key, texts);
            continue;
        }

        const int from = element.attribute("from").as_int();
        // If `to` is missing, it becomes from - 1, so the check below refuses the series.
        const int to = element.attribute("to").as_int(from - 1);
        if (to < from || key.find(NumberPlaceholder) == key.npos) {
            errors_.push_back(
                fmt::format("{}: series {} needs {} in its name, and the attributes from and to", location,
                            key, NumberPlaceholder));
            continue;
        }
        std::array<std::vector<std::string>, Languages.size()> seriesTexts;
        bool complete = true;
        for (size_t i = 0; i < seriesTexts.size(); i++) {
            seriesTexts[i] = SplitSeries(texts[i]);
            // One text with the number in it serves the whole series.
            if (seriesTexts[i].size() == 1 && to > from)
                seriesTexts[i].resize(to - from + 1, seriesTexts[i][0]);
            // From 1 to 3 needs three texts, or one that was just copied to three. After a wrong
            // count the loop goes on, so that each language is reported.
            if (std::ssize(seriesTexts[i]) == to - from + 1) continue;
            errors_.push_back(fmt::format("{}: series {} has {} {} texts for {} numbers", location, key,
                                          seriesTexts[i].size(), Languages[i], to - from + 1));
            complete = false;
        }
        for (int n = from; complete && n <= to; n++) {
            // The index counts from the start of the series: from 5 to 7, number 6 takes the text
            // at index 1. Overwriting `texts` loses nothing, as its lists are already split.
            for (size_t i = 0; i < texts.size(); i++) texts[i] = WithNumber(seriesTexts[i][n - from], n);
            AddEntry(location, WithNumber(key, n), texts);
        }
    }
}

void TextPacker::AddEntry(const std::string& location, const std::string& key, const Texts& texts) {
    // The first entry of a key stays; a later one is only reported, with both places.
    const auto [entry, added] = entries_.try_emplace(key, Entry{location, texts});
    if (!added) {
        errors_.push_back(fmt::format("{}: {} stands already in {}", location, key, entry->second.location));
        return;
    }
    // The first language sets the placeholders for the others. If its text is empty or has a stray
    // brace, the loop reports that and compares no other language with it.
    const auto expected = Placeholders(texts[0]);
    for (size_t i = 0; i < texts.size(); i++) {
        if (texts[i].empty()) {
            errors_.push_back(fmt::format("{}: {} has no {} text", location, key, Languages[i]));
            continue;
        }
        const auto found = Placeholders(texts[i]);
        if (!found) {
            errors_.push_back(
                fmt::format("{}: {} has a stray brace in its {} text", location, key, Languages[i]));
        } else if (expected && !texts[0].empty() && *found != *expected) {
            errors_.push_back(fmt::format("{}: {} has other placeholders in {} than in {}", location, key,
                                          Languages[i], Languages[0]));
        }
    }
}

std::string TextPacker::Pack() const {
    pugi::xml_document document;
    auto declaration = document.append_child(pugi::node_declaration);
    declaration.append_attribute("version") = "1.0";
    declaration.append_attribute("encoding") = "utf-8";
    auto container = document.append_child("Localization").append_child("Texts");
    for (const auto& [key, entry] : entries_) {
        auto element = container.append_child("TextKey");
        element.append_attribute("name") = key.c_str();
        for (size_t i = 0; i < Languages.size(); i++)
            element.append_child(Languages[i]).text() = entry.texts[i].c_str();
    }
    std::ostringstream out;
    // The raw format writes no indentation or line breaks between elements.
    document.save(out, "", pugi::format_raw, pugi::encoding_utf8);
    return out.str();
}

std::string BannedWordsError(const std::string& xml) {
    pugi::xml_document document;
    // By default the parser skips the declaration and comments, which are checked below.
    constexpr unsigned flags = pugi::parse_default | pugi::parse_declaration | pugi::parse_comments;
    const auto parsed = document.load_buffer(xml.data(), xml.size(), flags, pugi::encoding_utf8);
    if (!parsed) return parsed.description();
    const auto declaration = document.first_child();
    if (declaration.type() != pugi::node_declaration) return "the XML declaration is missing";
    const auto root = declaration.next_sibling();
    if (root.type() != pugi::node_element) return "only the declaration may stand in front of the root";
    if (!root.first_child()) return "there is no word";
    for (const auto word : root.children()) {
        // Comments and loose text are nodes as well and are refused here. Blanks between the words
        // aren't, since the parser drops them by default.
        if (word.type() != pugi::node_element) return "only words may stand in the root";
        if (Text::Trim(word.child_value()).empty()) return "there is an empty word";
    }
    return {};
}
