#include "core/localization_text.h"

#include <optional>
#include <pugixml.hpp>

#include "data/records/language.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace {

using TextTable = std::unordered_map<std::string, std::string>;

TextTable textsByKey;
std::string language = "EN";
std::string loadedXml;  // The last file that was read. It contains all languages.
std::string packagedFile = "content/Localization.xml";
bool triedPackagedFile = false;  // A missing file isn't read again for every text.

// Returns the XML name without its namespace.
template <class Named>
std::string_view LocalName(Named named) {
    const std::string_view name = named.name();
    return name.substr(name.find(':') + 1);
}

std::string InnerTextOf(pugi::xml_node node) {
    std::string text;
    node.find_node([&text](pugi::xml_node inner) {
        text += inner.value();
        return false;  // Goes on to the next one.
    });
    return text;
}

// Replaces each \n, as the file writes it, by a line break.
std::string ReplaceLineBreaks(std::string_view text) {
    std::string lines;
    for (size_t end; (end = text.find("\\n")) != text.npos; text.remove_prefix(end + 2))
        lines.append(text.substr(0, end)) += '\n';
    return lines.append(text);
}

// Returns the texts of a file in the current language, or nothing if it can't be read.
std::optional<TextTable> ReadTexts(std::string_view xml) {
    pugi::xml_document document;
    auto parsed = document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_declaration);
    // The file consists of a declaration and a root with one container.
    auto root = document.first_child().next_sibling();
    auto container = root.first_child();
    if (!parsed || root.type() != pugi::node_element || container.type() != pugi::node_element) {
        Log::Warning("The localisation text can't be read: {}",
                     parsed ? "it doesn't have the expected structure" : parsed.description());
        return {};
    }
    TextTable table;
    for (auto entry : container) {
        if (LocalName(entry) != "TextKey") continue;
        const std::string key =
            entry.find_attribute([](auto attribute) { return LocalName(attribute) == "name"; }).value();
        for (auto node : entry) {
            if (LocalName(node) != language) continue;
            std::string text = InnerTextOf(node);
            text = text.empty() ? "No Text for " + key + " found" : ReplaceLineBreaks(text);
            if (!table.emplace(key, std::move(text)).second)
                table[key] = key + " has been found multiple times in the XML allowed only once!";
            break;
        }
    }
    return table;
}

std::string TextIn(const TextTable& table, std::string_view key) {
    const auto found = table.find(std::string(key));
    return found == table.end() ? std::string(key) : found->second;
}

}  // namespace

namespace LocalizationText {

std::string GetText(std::string_view key) {
    return key.empty() ? std::string() : TextIn(GetContent(), key);
}

std::string GetPackagedText(std::string_view key) {
    std::string xml;
    const auto texts = Files::Read(packagedFile, xml) ? ReadTexts(xml) : std::nullopt;
    return TextIn(texts.value_or(TextTable()), key);
}

void SetLanguage(std::string_view code) {
    if (code == language) return;
    language = code;
    // Passes a copy of the text, because CreateContent replaces `loadedXml`.
    if (loadedXml.empty() ? !CreateContent() : !CreateContent(std::string(loadedXml)))
        textsByKey.clear();  // Players see keys then, which is better than another language.
}

const std::string& GetLanguage() {
    return language;
}

std::string_view LanguageCode(int number) {
    switch (static_cast<eLanguage>(number)) {
        case eLanguage::Japanese: return "JA";
        case eLanguage::Korean: return "KO";
        case eLanguage::ChineseTraditional: return "TW";
        default: return "EN";
    }
}

bool CreateContent(std::string_view xml) {
    auto texts = ReadTexts(xml);
    if (!texts) return false;
    textsByKey = std::move(*texts);
    loadedXml = xml;
    return true;
}

bool CreateContent() {
    triedPackagedFile = true;
    std::string xml;
    if (Files::Read(packagedFile, xml)) return CreateContent(xml);
    Log::Warning("There are no localised texts in {}", packagedFile);
    return false;
}

const std::unordered_map<std::string, std::string>& GetContent() {
    if (textsByKey.empty() && !triedPackagedFile) CreateContent();
    return textsByKey;
}

void SetPackagedFile(std::string path) {
    packagedFile = std::move(path);
    loadedXml.clear();
    triedPackagedFile = false;
}

}  // namespace LocalizationText
