/*
 * Cleans typed text, prices a rename and turns a rejected name into a text key, which ProblemText
 * makes into a message. Names are expected to have passed RemoveInvalidCharacters first.
 */
#include "settings/account_rules.h"

#include "core/banned_words.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/name_rules.h"
#include "engine/base/text.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"

std::string AccountRules::RemoveInvalidCharacters(std::string_view typed) {
    return NameRules::FilterSpecialCharacters(FormatString::RemoveBlank(typed));
}

int AccountRules::RenamePrice() {
    const dConst& rules = *DataHandler::Const;
    // With two free renames, counts 0 and 1 cost nothing and count 2 costs the full price.
    return DataHandler::PlayerTotalRecord->renameCnt < rules.nameChangeFree ? 0 : rules.nameChangePrice;
}

// The first problem found wins, so the price is checked last, for a name that is otherwise usable.
// A free rename passes even with 0 gems.
const char* AccountRules::RenameProblem(std::string_view name) {
    if (name.empty()) return "setname_con1";
    if (!NameRules::IsValidName(name) || BannedWords::HasWordIn(name)) return "setname_wrong";
    if (Text::Length(name) < DataHandler::Const->nameMin) return "setname_short";
    if (Text::Length(name) > DataHandler::Const->nameMax) return "setname_long";
    if (name == DataHandler::PlayData->playerName) return "error_applied";
    return DataHandler::GetGems() < RenamePrice() ? "msg_nogood" : nullptr;
}

std::string AccountRules::ProblemText(const char* textKey) {
    return Text::Format(LocalizationText::GetText(textKey), DataHandler::Const->nameMin,
                        DataHandler::Const->nameMax);
}
