/*
 * Sends every listed record type through JSON and through a save file and checks that it comes
 * back unchanged. Filler walks a field table and writes distinct values straight into the object's
 * memory, RecordTest writes, reads and compares, and the last test searches the headers for
 * records that no list contains. No test names a record type: they work on untyped memory plus the
 * table that describes it, so object and table must belong together.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/save_store.h"
#include "tests/data/records/record_types.h"

namespace {

// Fills all fields that the given form of JSON contains, nested ones included: a bool with its opposite, all
// others with values that differ from each other. So two fields that share a key or an offset are noticed.
class Filler {
public:
    explicit Filler(Json::Form form) : form_(form) {}
    // Adds the byte offset of a field to the start of the record. Fields that are only saved are
    // skipped in the wire form, as they wouldn't come back from it.
    void Fill(const FieldTable& fields, void* record) {
        for (auto& field : fields.Fields())
            if (field.use == Normal || form_ == Json::Form::Saved)
                Fill(*field.type, static_cast<char*>(record) + field.offset);
    }

private:
    // Counts up for containers as well as for values, so numbers are skipped but none is used
    // twice.
    void Fill(const FieldType& type, void* at) {
        next_++;
        switch (type.kind) {
            case FieldKind::Bool: *static_cast<bool*>(at) = !*static_cast<bool*>(at); break;
            case FieldKind::Int:
            case FieldKind::Enum: *static_cast<int*>(at) = next_; break;
            // Lies above the 32-bit range, so a value cut to an int on its way would be noticed.
            case FieldKind::Int64: *static_cast<int64_t*>(at) = 5'000'000'000'000 + next_; break;
            case FieldKind::Float: *static_cast<float*>(at) = float(next_) + 0.1f; break;
            case FieldKind::Double: *static_cast<double*>(at) = next_ + 0.1; break;
            // Quotes, a line break and Korean letters test the escaping and the UTF-8 handling.
            case FieldKind::Text:
                *static_cast<std::string*>(at) = "\"몬스터\"\n" + std::to_string(next_);
                break;
            case FieldKind::Big: *static_cast<BigInt*>(at) = BigInt::PowerOfTen(30) * -next_; break;
            case FieldKind::Date:
                *static_cast<DateTime*>(at) = DateTime(2024, 3, 5, 7, 8, 9).AddDays(next_);
                break;
            // The remainder keeps the value below 24 hours, or 1440 minutes, as these are times of
            // day.
            case FieldKind::Time: *static_cast<TimeSpan*>(at) = TimeSpan::Minutes(next_ % 1440); break;
            case FieldKind::Record: Fill(type.record(), at); break;
            case FieldKind::Array:
                for (size_t i = 0; i < type.count(at); i++) Fill(*type.element(), type.elementAt(at, i));
                break;
            case FieldKind::List:
                // A list may have default elements. They are removed first, so that exactly two
                // filled ones are written.
                type.clear(at);
                for (int i = 0; i < 2; i++) Fill(*type.element(), type.addElement(at));
                break;
            case FieldKind::Optional: Fill(*type.element(), type.addElement(at)); break;
            // A map isn't filled in place: its content passes through a record of rows, which is
            // filled like any other record and then applied to the map.
            case FieldKind::Map: {
                void* rows = type.makeRows(nullptr);
                Fill(type.record(), rows);
                type.applyRows(at, rows);
                break;
            }
        }
    }

    Json::Form form_;
    int next_ = 0;
};

std::vector<RecordType> RecordTypes() {
    std::vector<RecordType> types;
    for (auto& group : {AccountRecords(), GrowthRecords(), ModeRecords()})
        for (auto& type : group) types.push_back(type);
    return types;
}

class RecordTest : public testing::TestWithParam<RecordType> {
protected:
    std::shared_ptr<void> Filled(Json::Form form) {
        auto record = type.make();
        Filler(form).Fill(type.fields, record.get());
        return record;
    }
    // Compares all fields, also those that are only saved.
    void ExpectSame(const std::shared_ptr<void>& a, const std::shared_ptr<void>& b) {
        // ASSERT_TRUE only leaves this function, not the test that calls it, but it keeps null
        // pointers from being written below.
        ASSERT_TRUE(a && b);
        // The saved form contains the fields of both forms, so equal texts mean equal records.
        const std::string all = Json::Write(type.fields, a.get(), Json::Form::Saved),
                          other = Json::Write(type.fields, b.get(), Json::Form::Saved);
        const auto at = size_t(std::ranges::mismatch(all, other).in1 - all.begin());
        // Shows up to 40 characters before the first difference, since a whole record would be
        // hard to read.
        EXPECT_TRUE(all == other) << "first difference: " << all.substr(at > 40 ? at - 40 : 0, 80);
    }
    const RecordType& type = GetParam();
};

TEST_P(RecordTest, ComesBackFromJson) {
    // Fields that are only saved stay at their defaults in both objects. Filling them here would
    // make the comparison fail.
    auto filled = Filled(Json::Form::Wire), read = type.make();
    std::string error;
    ASSERT_TRUE(Json::Read(Json::Write(type.fields, filled.get()), type.fields, read.get(), &error)) << error;
    ExpectSame(filled, read);
}

TEST_P(RecordTest, ComesBackFromASaveFile) {
    SaveStore saves("");
    auto filled = Filled(Json::Form::Saved), loaded = type.make();
    saves.SaveRecord("record", type.fields, filled.get(), "file");
    ASSERT_TRUE(saves.LoadRecord("record", type.fields, loaded.get(), "file"));
    ExpectSame(filled, loaded);
}

// Two fields with one key would overwrite each other when read.
TEST_P(RecordTest, HasADifferentKeyForEachField) {
    std::set<std::string> keys;
    for (auto& field : type.fields.Fields()) EXPECT_TRUE(keys.insert(field.key).second) << field.key;
}

INSTANTIATE_TEST_SUITE_P(All, RecordTest, testing::ValuesIn(RecordTypes()),
                         [](auto& info) { return info.param.name; });

// Returns the names of the records in a header, which are all structs that name their FIELDS.
std::vector<std::string> RecordsIn(std::string_view header) {
    std::vector<std::string> names;
    // The line break limits the search to structs that start a line, so nested, indented ones
    // aren't found.
    constexpr std::string_view start = "\nstruct ";
    for (size_t at = 0; (at = header.find(start, at)) != header.npos;) {
        at += start.size();
        const auto body = header.substr(at, header.find("\n};", at) - at);
        // The second condition skips forward declarations. After "struct A;" the body reaches to
        // the end of the next struct and may contain its FIELDS, but the semicolon comes before
        // the first brace.
        if (body.find("FIELDS") < body.size() && body.find(';') > body.find('{'))
            names.emplace_back(body.substr(0, body.find(' ')));
    }
    return names;
}

TEST(RecordTypes, HoldEveryRecordOfTheHeaders) {
    std::set<std::string> known, found;
    for (auto& type : RecordTypes()) known.insert(type.name);
    for (const std::string folder :
         {SOURCE_FOLDER "/src/data/records/", SOURCE_FOLDER "/src/data/records/answers/"})
        for (auto& name : Files::List(folder, ".h")) {
            std::string header;
            ASSERT_TRUE(Files::Read(folder + name, header));
            for (auto& record : RecordsIn(header)) found.insert(record);
        }
    std::string unlisted;
    for (auto& name : found) unlisted += known.count(name) ? "" : " " + name;
    // The sets must match in both directions, so a listed name that is in no header fails too,
    // though the message names only the unlisted ones.
    EXPECT_EQ(found, known) << "to be listed in tests/data/records:" << unlisted;
}

}  // namespace
