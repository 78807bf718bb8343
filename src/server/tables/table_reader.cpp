/*
 * Fills C++ records from XML, guided by field descriptions that give each field's name, offset and
 * kind. ReadNames has to see all files before ReadTables starts, because formulas are evaluated
 * while the fields are filled. From a table, control goes down through FillField to FillRows and
 * FillRecord for nested elements, and to Set for text. The scope is handed down and copied for
 * each row, so a row's names reach its children but not its neighbours. Mistakes are noted with
 * the path in location_, and reading goes on with a substitute such as 0, so that one run finds
 * many of them.
 */
#include "server/tables/table_reader.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <cmath>
#include <pugixml.hpp>

#include "data/records/goods.h"
#include "data/records/goods_kinds.h"
#include "data/rules/game_calendar.h"
#include "engine/base/text.h"

namespace {

// Reaching this number also ends the repetition of rows, not just the reporting.
constexpr size_t MaxErrors = 100;
constexpr int64_t MaxRows = 100'000;
constexpr int64_t MaxDateSteps = 10'000;  // The most days, weeks or months from today to a date.
// Just below the largest int64_t and exact as a double, so a value that passes the check in
// Integer can be converted. The largest int64_t itself would round up to a double that no longer
// fits.
constexpr int64_t MaxNumber = 9'000'000'000'000'000'000;

// Splits a text at the separators that are outside of brackets.
std::vector<std::string_view> SplitOutsideBrackets(std::string_view text, char separator) {
    // "min(1, 2), 3" gives "min(1, 2)" and "3". An empty part between two separators is kept, but
    // an empty last one is dropped, so a closing separator does no harm and an empty text has no
    // parts. The parts point into `text`.
    std::vector<std::string_view> parts;
    size_t start = 0;
    int depth = 0;
    for (size_t i = 0; i < text.size(); i++) {
        if (text[i] == '(') depth++;
        if (text[i] == ')') depth--;
        if (text[i] != separator || depth > 0) continue;
        parts.push_back(Text::Trim(text.substr(start, i - start)));
        start = i + 1;
    }
    if (const auto last = Text::Trim(text.substr(start)); !last.empty()) parts.push_back(last);
    return parts;
}

// Returns whether an attribute is an instruction for making rows, not one of their fields.
bool IsInstruction(std::string_view name) {
    // A field with one of these names can be filled by a child element only.
    return name == "times" || name == "index" || name == "let";
}

}  // namespace

TableReader::TableReader(DateTime now) : now_(now) {
    const DateTime month = GameCalendar::MonthStart(now);
    formulas_.AddName("", "thisMonth", month.Year() * 100 + month.Month());
    // AddMonths carries into the next year: if thisMonth is 203012, nextMonth is 203101.
    formulas_.AddName("", "nextMonth", month.AddMonths(1).Year() * 100 + month.AddMonths(1).Month());
    // Lets these fields name goods, as in buyingType="Currency" buyingId="Gems".
    for (const GoodsKind& kind : GoodsKind::All()) {
        // A single currency is told by its id, as all currencies share one type. So its name goes
        // to the "Id" fields, and the names of the other kinds go to the "Type" fields.
        const bool currency = kind.type == GoodsType::Currency && kind.id != 0;
        for (const char* field : {"reward", "freeReward", "paidReward", "buying"})
            formulas_.AddName(std::string(field) + (currency ? "Id" : "Type"), std::string(kind.name),
                              currency ? kind.id : kind.type);
    }
}

void TableReader::ReadNames(const pugi::xml_node& root) {
    for (const auto& names : root.children("Names"))
        for (const auto& name : names.attributes()) {
            if (std::string_view(name.name()) == "for") continue;
            // With for="a b" and X="5", X is 5 in the fields a and b and unknown in others. The
            // values are plain numbers, not formulas.
            const std::string_view fields = names.attribute("for").value();
            if (fields.empty()) formulas_.AddName("", name.name(), name.as_double());
            for (const auto& field : Text::Split(fields, ' '))
                formulas_.AddName(field, name.name(), name.as_double());
        }
    for (const auto& function : root.children("Function"))
        formulas_.AddFunction(function.attribute("name").value(),
                              {Text::Split(function.attribute("of").value(), ' '), function.child_value()});
}

void TableReader::ReadTables(const std::string& file, const pugi::xml_node& root,
                             const std::vector<Target>& targets) {
    location_ = {file};
    for (const auto& node : root.children()) {
        const std::string_view name = node.name();
        if (node.type() != pugi::node_element || name == "Names" || name == "Function") continue;
        bool found = false;
        for (const Target& target : targets) {
            size_t guess = 0;
            const Field* field = target.fields.Find(name, &Field::name, guess);
            // A table starts without names of its own, so its first formulas know just the
            // constants and functions from ReadNames and the constructor.
            if (field) FillField(*field, target.record, node, {});
            found = found || field;
        }
        if (!found) ReportError(fmt::format("there is no table \"{}\"", name));
    }
}

void TableReader::FillField(const Field& field, void* record, const pugi::xml_node& node,
                            const Scope& scope) {
    location_.push_back(field.name);
    const FieldType* type = field.type;
    void* value = static_cast<char*>(record) + field.offset;
    while (type->kind == FieldKind::Optional) {
        // Tables in an Optional must come from a single element. Plain lists have no such check,
        // so rows from several files add up in them.
        if (type->count(value) > 0) ReportError("it is filled twice");
        value = type->addElement(value);
        type = type->element();
    }
    // The groups begin anew for each field: a group gives its attributes to the rows directly in
    // its list, not to lists inside those rows. Names from its scope do reach them.
    Groups groups;
    if (type->kind == FieldKind::Record)
        FillRecord(type->record(), value, node, groups, scope);
    else if (type->kind == FieldKind::List && node.first_child().type() == pugi::node_element)
        FillRows(*type, value, node, groups, scope);
    else
        Set(*type, value, node.child_value(), field.name, scope);
    location_.pop_back();
}

void TableReader::FillRows(const FieldType& list, void* value, const pugi::xml_node& parent, Groups& groups,
                           const Scope& scope) {
    for (const auto& node : parent.children()) {
        if (node.type() != pugi::node_element) continue;
        const bool isGroup = std::string_view(node.name()) == "each";
        const auto repeated = node.attribute("times");
        // This formula is evaluated before the element's own index exists, so it can use the index
        // of an outer group, but not its own. With 0 or less there are no rows.
        const int64_t times = repeated ? Integer(repeated.value(), "times", scope, MaxRows) : 1;
        const std::string index = node.attribute("index").as_string("n");
        for (int n = 1; n <= times && errors_.size() < MaxErrors; n++) {
            Scope inner = scope;
            // The index is set even without `times`, and the last of equal names counts. So a
            // group's index must have another name than that of its rows to be visible in them.
            inner.emplace_back(index, n);
            if (isGroup) {
                groups.push_back(node);
                // The rows of a group go into the same list. The group is on the stack only
                // meanwhile, so that FillRecord finds its attributes.
                FillRows(list, value, node, groups, inner);
                groups.pop_back();
                continue;
            }
            void* row = list.addElement(value);
            // Counted after the row was added, so the first one is 1. It goes on through groups
            // and repetitions, unlike the index, which starts again. `row` is filled before the
            // next one is added, as a growing list may move its elements.
            const size_t number = list.count(value);
            inner.emplace_back("row", double(number));
            location_.push_back(fmt::format("row {}", number));
            if (list.element()->kind == FieldKind::Record)
                FillRecord(list.element()->record(), row, node, groups, inner);
            else
                Set(*list.element(), row, node.child_value(), "", inner);
            location_.pop_back();
        }
    }
}

// Reads the row's own attributes first, then those that the groups around it have for all their rows. So the
// formulas of groups can use the row's values.
void TableReader::FillRecord(const FieldTable& fields, void* record, const pugi::xml_node& node,
                             const Groups& groups, Scope scope) {
    std::vector<pugi::xml_node> sources = {node};
    // The innermost group comes right after the row, and the first source that has an attribute
    // wins. With level="5" in the row and level="1" in a group, the level is 5.
    sources.insert(sources.end(), groups.rbegin(), groups.rend());
    // All `let` names come before the fields, so they can't use field values. They are computed
    // anew for each row, so a group's `let` can use the row's index.
    for (const auto& source : sources) DefineNames(source.attribute("let").value(), scope);

    std::vector<std::string_view> filledFields;
    const auto isFilled = [&](std::string_view name) {
        return std::find(filledFields.begin(), filledFields.end(), name) != filledFields.end();
    };
    size_t guess = 0;
    for (const auto& source : sources)
        for (const auto& attribute : source.attributes()) {
            const std::string_view name = attribute.name();
            if (IsInstruction(name) || isFilled(name)) continue;
            // Noted before the search, so an unknown name in both the row and its group is
            // reported once.
            filledFields.push_back(name);
            const Field* field = fields.Find(name, &Field::name, guess);
            if (!field) {
                ReportError(fmt::format("there is no field \"{}\"", name));
                continue;
            }
            void* value = static_cast<char*>(record) + field->offset;
            Set(*field->type, value, attribute.value(), name, scope);
            // The order of attributes matters: with n = 2, id="n * 10" level="id + 1" gives 20 and
            // 21, but `level` can't use `id` if it is written first. The scope gets the stored
            // value, after rounding.
            AddToScope(*field, value, scope);
        }
    // Children come last so that their formulas can use the row's attributes. Those of groups
    // aren't looked at here, as they are rows.
    for (const auto& child : node.children()) {
        if (child.type() != pugi::node_element) continue;
        if (const Field* field = fields.Find(child.name(), &Field::name, guess))
            FillField(*field, record, child, scope);
        else
            ReportError(fmt::format("there is no field \"{}\"", child.name()));
    }
    // Runs when attributes and children are both in place, so it can work on the whole record.
    if (fields.afterRead) fields.afterRead(record);
}

// Lets later formulas of the row use this value.
void TableReader::AddToScope(const Field& field, const void* value, Scope& scope) {
    switch (field.type->kind) {
        case FieldKind::Int:
        case FieldKind::Enum: scope.emplace_back(field.name, *static_cast<const int*>(value)); break;
        case FieldKind::Int64: scope.emplace_back(field.name, *static_cast<const int64_t*>(value)); break;
        case FieldKind::Big:
            scope.emplace_back(field.name, static_cast<const BigInt*>(value)->ToDouble());
            break;
        // Other kinds, such as texts, dates and Optional fields, can't be used by later formulas.
        default: break;
    }
}

// Adds the names of a text such as "area = ceil(n / 50); last = area == 12" to the scope.
void TableReader::DefineNames(std::string_view text, Scope& scope) {
    for (const auto part : SplitOutsideBrackets(text, ';')) {
        // The first "=" ends the name, so "last = area == 12" defines `last` as "area == 12". Each
        // name is added at once, and the next part can use it.
        const size_t equals = part.find('=');
        if (equals == std::string_view::npos) return ReportError(fmt::format("\"{}\" has no \"=\"", part));
        scope.emplace_back(Text::Trim(part.substr(0, equals)), Number(part.substr(equals + 1), "", scope));
    }
}

void TableReader::Set(const FieldType& type, void* value, std::string_view text, std::string_view field,
                      const Scope& scope) {
    switch (type.kind) {
        // The two words are tested first, so they needn't be defined as names. Anything else is a
        // formula, and each value but 0 is true.
        case FieldKind::Bool:
            *static_cast<bool*>(value) =
                text == "true" || (text != "false" && Number(text, field, scope) != 0);
            break;
        case FieldKind::Int:
        // Enums are written through an int pointer, so they must have the size of an int.
        case FieldKind::Enum: *static_cast<int*>(value) = int(Integer(text, field, scope, INT32_MAX)); break;
        // The value passes through a double, so above 2^53 not every whole number can be written
        // exactly.
        case FieldKind::Int64: *static_cast<int64_t*>(value) = Integer(text, field, scope, MaxNumber); break;
        case FieldKind::Float: *static_cast<float*>(value) = float(Number(text, field, scope)); break;
        case FieldKind::Double: *static_cast<double*>(value) = Number(text, field, scope); break;
        case FieldKind::Big:
            *static_cast<BigInt*>(value) = BigInt(std::round(Number(text, field, scope)));
            break;
        case FieldKind::Text: *static_cast<std::string*>(value) = Text(text, field, scope); break;
        case FieldKind::Date: *static_cast<DateTime*>(value) = Date(text, scope); break;
        case FieldKind::Time:
            if (!TimeSpan::Parse(text, *static_cast<TimeSpan*>(value)))
                ReportError(fmt::format("{}: \"{}\" is no time of day", field, text));
            break;
        case FieldKind::Record: SetRecord(type.record(), value, text, scope); break;
        case FieldKind::Optional: Set(*type.element(), type.addElement(value), text, field, scope); break;
        case FieldKind::List: {
            // Commas already separate the fields of a record, so records need semicolons:
            // "Currency, FreeGems, 100; Box, 1, 5" makes two records of three values.
            const bool records = type.element()->kind == FieldKind::Record;
            for (const auto part : SplitOutsideBrackets(text, records ? ';' : ','))
                Set(*type.element(), type.addElement(value), part, field, scope);
            break;
        }
        case FieldKind::Array: {
            const auto parts = SplitOutsideBrackets(text, ',');
            // Unlike a list, an array has a fixed size. With any other number of values its
            // elements stay as they were.
            if (parts.size() != type.count(value))
                return ReportError(fmt::format("{}: it takes {} values", field, type.count(value)));
            for (size_t i = 0; i < parts.size(); i++)
                Set(*type.element(), type.elementAt(value, i), parts[i], field, scope);
            break;
        }
        case FieldKind::Map: ReportError(fmt::format("{}: it can't be written here", field)); break;
    }
}

// Reads the record's fields in their order, as in "Currency, FreeGems, 100".
void TableReader::SetRecord(const FieldTable& fields, void* record, std::string_view text,
                            const Scope& scope) {
    const auto parts = SplitOutsideBrackets(text, ',');
    if (parts.size() > fields.Fields().size())
        return ReportError(fmt::format("\"{}\" has too many values", text));
    // Missing values at the end leave their fields unchanged. Each value is read under its field's
    // name, so names made for that field work here. Reordering a record's fields changes the
    // meaning of such texts in the files.
    for (size_t i = 0; i < parts.size(); i++) {
        const Field& field = fields.Fields()[i];
        Set(*field.type, static_cast<char*>(record) + field.offset, parts[i], field.name, scope);
    }
}

double TableReader::Number(std::string_view text, std::string_view field, const Scope& scope) {
    std::string error;
    const auto values = formulas_.Evaluate(text, scope, field, error);
    // A formula may return a list, so "1, 2" is refused here though Evaluate accepts it.
    if (values.size() == 1) return values[0];
    ReportError(fmt::format("{}: {}", field, error.empty() ? "only one value is allowed" : error));
    return 0;
}

int64_t TableReader::Integer(std::string_view text, std::string_view field, const Scope& scope, int64_t max) {
    const double value = std::round(Number(text, field, scope));
    // Written so that NaN fails too, as converting it or a number out of range is undefined.
    // Rounding comes first: 2.5 becomes 3 and -2.5 becomes -3.
    if (std::abs(value) <= double(max)) return int64_t(value);
    ReportError(fmt::format("{}: {} is too large", field, value));
    return 0;
}

// Replaces formulas in braces by their values, as in "mon/{n}".
std::string TableReader::Text(std::string_view text, std::string_view field, const Scope& scope) {
    std::string result;
    while (true) {
        // Without "{", `start` is npos, so the search for "}" fails as well and the whole rest is
        // added.
        const size_t start = text.find('{'), end = text.find('}', start);
        result += text.substr(0, start);
        if (end == std::string_view::npos) return result;
        result += BigInt(Number(text.substr(start + 1, end - start - 1), field, scope)).ToString();
        text.remove_prefix(end + 1);
    }
}

// Reads "2030-01-01 00:00:00", or "month + 1" and the like; "month + 1 less 3 days" is three days earlier.
DateTime TableReader::Date(std::string_view text, const Scope& scope) {
    struct Period {
        std::string_view name;
        DateTime (*start)(DateTime, int);
    };
    static constexpr std::string_view Less = " less ", Days = " days";
    static constexpr Period periods[] = {{"day", GameCalendar::DayStart},
                                         {"week", GameCalendar::WeekStart},
                                         {"month", GameCalendar::MonthStart}};
    DateTime date;
    if (DateTime::Parse(text, date)) return date;
    for (const auto& [name, start] : periods) {
        if (!text.starts_with(name)) continue;
        const size_t less = std::min(text.find(Less), text.size());
        const auto number = [&](std::string_view formula) {  // For example " + 1", which becomes "0 + 1".
            return int(Integer(fmt::format("0{}", formula), name, scope, MaxDateSteps));
        };
        // For "month + 1 less 3 days" on 17 May, " + 1" becomes "0 + 1", which gives 1 June. Then
        // "3" becomes "03", and the result is 29 May. A bare "month" leaves "0", the current one.
        const DateTime begin = start(now_, number(text.substr(name.size(), less - name.size())));
        if (less == text.size()) return begin;
        std::string_view days = text.substr(less + Less.size());
        if (days.ends_with(Days)) days.remove_suffix(Days.size());
        return begin.AddDays(-number(days));
    }
    ReportError(fmt::format("\"{}\" is no date", text));
    return date;
}

void TableReader::ReportError(std::string_view cause) {
    // Only the cause is compared, not the location, so a run of equal mistakes is listed once, at
    // its first row.
    if (cause == lastCause_ || errors_.size() >= MaxErrors) return;  // A repeated row repeats its errors.
    lastCause_ = cause;
    errors_.push_back(fmt::format("{}: {}", fmt::join(location_, ": "), cause));
}
