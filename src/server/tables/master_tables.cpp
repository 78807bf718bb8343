/*
 * Turns a folder of XML files into the game's tables and looks up stages in them. Loading goes
 * over the files twice: the first pass collects the names for formulas, the second fills the
 * records, so a file can use names from any other. The day of loading stays with the tables, as a
 * new day makes BeginDay load them again, and a date in another month makes AtDate load a second
 * set.
 */
#include "server/tables/master_tables.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <pugixml.hpp>

#include "data/records/notices.h"
#include "data/rules/game_calendar.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "server/tables/table_reader.h"

namespace {

// Parses the files. The reader learns the names that they define.
std::vector<pugi::xml_document> ReadFiles(const std::string& folder, const std::vector<std::string>& names,
                                          TableReader& reader, std::vector<std::string>& errors) {
    std::vector<pugi::xml_document> files(names.size());
    for (size_t i = 0; i < names.size(); i++) {
        std::string text;
        Files::Read(folder + "/" + names[i], text);
        const auto result = files[i].load_buffer(text.data(), text.size());
        if (!result)
            errors.push_back(fmt::format("{}, line {}: {}", names[i], Text::LineAt(text, result.offset),
                                         result.description()));
        reader.ReadNames(files[i].document_element());
    }
    return files;
}

// ReadTables matches elements with the fields of a record, so a list that is read on its own needs
// a record around it.
struct GoodsList {
    std::vector<nReward> goods;
    FIELDS(goods)
};

}  // namespace

std::optional<MasterTables> MasterTables::Load(const std::string& folder, DateTime now, std::string& error) {
    const auto names = Files::List(folder, ".xml");
    std::vector<std::string> errors;
    TableReader reader(now);
    const auto files = ReadFiles(folder, names, reader, errors);
    std::optional<MasterTables> tables{std::in_place};
    for (size_t i = 0; i < names.size(); i++)
        reader.ReadTables(
            names[i], files[i].document_element(),
            {{FieldsOf<nSystemData>(), &tables->data_}, {FieldsOf<ServerTables>(), &tables->serverData_}});
    errors.insert(errors.end(), reader.Errors().begin(), reader.Errors().end());
    // Only the client tables must be there. Their count is 0 until a file fills them, and the
    // stage functions rely on this check when they dereference sysArea.
    for (const Field& field : FieldsOf<nSystemData>().Fields()) {
        const char* table = reinterpret_cast<const char*>(&tables->data_) + field.offset;
        if (field.type->count(table) == 0)
            errors.push_back(fmt::format("no file contains the table \"{}\"", field.name));
    }
    if (!errors.empty()) {
        error = fmt::format("{}", fmt::join(errors, "\n"));
        return {};
    }
    // The copy loses the notices that aren't running at `now`, while data_ keeps them. One from
    // 10:00 to 12:00 is sent at 10:00, but no longer at 12:00.
    nSystemData sent = tables->data_;
    std::erase_if(*sent.sysNotice,
                  [now](const dNotice& notice) { return notice.startAt > now || notice.endAt <= now; });
    tables->jsonText_ = Json::Write(sent);
    tables->folder_ = folder;
    tables->day_ = GameCalendar::DayStart(now);
    return tables;
}

std::optional<std::vector<nReward>> MasterTables::ReadGoods(const std::string& text,
                                                            std::string& error) const {
    GoodsList list;
    if (text.empty()) return list.goods;
    std::vector<std::string> errors;
    // The names aren't kept after loading, so the files are parsed again for them.
    TableReader reader(day_);
    const auto files = ReadFiles(folder_, Files::List(folder_, ".xml"), reader, errors);
    pugi::xml_document written;
    written.append_child("goods").text() = text.c_str();
    reader.ReadTables(text, written, {{FieldsOf<GoodsList>(), &list}});
    if (reader.Errors().empty()) return list.goods;
    error = reader.Errors().front();
    return {};
}

const dArea& MasterTables::Stage(int id) const {
    const auto& stages = *data_.sysArea;
    // The search needs rows in ascending order of id. With rows 110 and 120, the ids 115 and 130
    // both give row 120.
    const auto stage = std::ranges::lower_bound(stages, id, {}, &dArea::id);
    return stage != stages.end() ? *stage : stages.back();
}

int MasterTables::StageNumber(int id) const {
    return int(&Stage(id) - data_.sysArea->data()) + 1;
}

bool MasterTables::HasStage(int id) const {
    // Id 312 is stage 12 of area 3. Id 300 has the number 0, which no area has.
    const int area = id / 100, number = id % 100;
    return area >= 1 && area <= int(data_.sysArea->size()) && number >= 1 &&
           number <= data_.constData->stageMax;
}

void MasterTables::BeginDay(DateTime now) {
    const DateTime today = GameCalendar::DayStart(now);
    if (day_ == today) return;
    std::string error;
    if (auto fresh = Load(folder_, now, error))
        *this = std::move(*fresh);
    else
        Log::Error("Yesterday's tables stay: {}", error);
    // This matters after a failure: the next try then comes on another day, not with the next
    // call.
    day_ = today;
}

// One other month is cached, and "day" in its tables means the date that caused the load. The
// reference holds until a different month is loaded or BeginDay replaces the tables.
const MasterTables& MasterTables::AtDate(DateTime day) const {
    const DateTime month = GameCalendar::MonthStart(day);
    if (month == GameCalendar::MonthStart(day_)) return *this;
    if (pastTables_ && month == GameCalendar::MonthStart(pastTables_->day_)) return *pastTables_;
    std::string error;
    auto past = Load(folder_, day, error);
    if (!past) {
        Log::Error("Today's tables are used for an earlier month: {}", error);
        return *this;
    }
    pastTables_ = std::make_shared<const MasterTables>(std::move(*past));
    return *pastTables_;
}
