/*
 * Feeds small XML texts to the table reader and checks the records or the error messages that come
 * out, then loads the real tables once for each of two dates. Read is the path for the small
 * texts: it parses, collects names and functions, fills a Tables record and hands back the errors.
 * Prize, Row and Tables exist to give the reader one field of each shape to fill.
 */
#include <gtest/gtest.h>
#include <pugixml.hpp>

#include "data/records/notices.h"
#include "engine/base/json.h"
#include "server/tables/master_tables.h"
#include "server/tables/table_reader.h"

namespace {

struct Prize {
    int kind = 0;
    BigInt count;
    // The order counts: a list such as "5, 1" fills kind first and count second.
    FIELDS(kind, count)
};
struct Row {
    int id = 0;
    int64_t power = 0;
    std::string path;
    bool open = false;
    DateTime endAt, closeAt;
    std::vector<int> parts;
    std::vector<Prize> prizes;
    std::array<int, 2> range{};
    // The "#" stands for the position from 1, so the array is filled by the attributes range1 and
    // range2, not by range.
    FIELDS(id, power, path, open, endAt, closeAt, parts, prizes, (range, "range#"))
};
struct Tables {
    std::optional<std::vector<Row>> rows;
    std::optional<std::vector<int>> steps;
    FIELDS(rows, steps)
};

const DateTime Now(2026, 5, 1, 0, 30);  // In the game it is still April, because its days start at 01:00.

Tables Read(const char* xml, std::vector<std::string>& errors) {
    pugi::xml_document document;
    EXPECT_TRUE(document.load_string(xml));
    TableReader reader(Now);
    Tables tables;
    // Names and functions must be known before the tables are read, because the formulas there use
    // them.
    reader.ReadNames(document.document_element());
    reader.ReadTables("a.xml", document.document_element(), {{FieldsOf<Tables>(), &tables}});
    // The messages are copied out, since the reader ends with this function.
    errors = reader.Errors();
    return tables;
}

TEST(TableReader, BuildsRowsFromGroupsAndFormulas) {
    std::vector<std::string> errors;
    // The inner group has no times and runs once per area, so there are 2 * (2 + 1) = 6 rows. The
    // second has area 1 and n 2: base is 10, last 19 and id 12. The group's path and power are
    // worked out for each row, which gives "p1/2" and worth(12) = 1200.
    const Tables tables = Read(R"xml(<Tables>
        <Names for="kind" Gold="11"/>
        <Function name="worth" of="n">n * 100</Function>
        <rows>
          <each times="2" index="area">
            <each path="p{area}/{n}" power="worth(id)" open="true">
              <row times="2" let="base = area * 10; last = base + 9" id="base + n" range1="n" range2="last"
                   parts="1, n" prizes="Gold, id * 200; 5, 1" endAt="month + 1" closeAt="month + 1 less 3 days"/>
              <row id="row" power="7" open="false"><prizes><row kind="Gold" count="3"/></prizes></row>
            </each>
          </each>
        </rows>
        <steps>1, 2 + 3</steps>
      </Tables>)xml",
                               errors);
    for (auto& error : errors) ADD_FAILURE() << error;
    ASSERT_EQ(tables.rows->size(), 6u);
    const Row& second = (*tables.rows)[1];
    EXPECT_EQ(second.id, 12);
    EXPECT_EQ(second.power, 1200);
    EXPECT_EQ(second.path, "p1/2");
    EXPECT_TRUE(second.open);
    EXPECT_EQ(second.parts, (std::vector{1, 2}));
    EXPECT_EQ(second.range, (std::array{2, 19}));
    // "Gold" is replaced by its number 11, and id * 200 is 2400. The semicolon starts the next
    // prize.
    EXPECT_EQ(second.prizes[0].kind, 11);
    EXPECT_EQ(second.prizes[0].count, 2400);
    EXPECT_EQ(second.prizes[1].count, 1);
    // The game's month is April, so month + 1 is the start of May at 01:00, and three days less is
    // 28 April.
    EXPECT_EQ(second.endAt, DateTime(2026, 5, 1, 1));
    EXPECT_EQ(second.closeAt, DateTime(2026, 4, 28, 1));
    const Row& last = (*tables.rows)[5];
    EXPECT_EQ(last.id, 6);     // Its formula "row" is the row's number in the table.
    EXPECT_EQ(last.power, 7);  // A row's attribute overrides its group's.
    EXPECT_FALSE(last.open);
    EXPECT_EQ(last.prizes[0].count, 3);
    EXPECT_EQ(*tables.steps, (std::vector{1, 5}));
}

TEST(TableReader, DescribesEachMistakeAndItsLocation) {
    struct Case {
        const char *xml, *message;
    };
    // Each text has one mistake and must give exactly one message, which contains the given words.
    // Rows are numbered from 1. 3000000000 is more than an int holds, and a huge times must be
    // reported instead of building the rows.
    const Case cases[] = {
        {"<nothing/>", "nothing"},
        {"<rows><row id='1'/><row speed='1'/></rows>", "a.xml: rows: row 2: there is no field \"speed\""},
        {"<rows><row id='3000000000'/></rows>", "rows: row 1: id"},
        {"<rows><row id='1, 2'/></rows>", "row 1: id"},
        {"<rows><row times='1e12'/></rows>", "rows: times"},
        {"<rows><row range='1'/></rows>", "range"},  // The fields are range1 and range2.
        {"<rows><row endAt='soon'/></rows>", "soon"},
        {"<rows><row prizes='1, 2, 3'/></rows>", "too many values"},
        {"<steps>1</steps><steps>2</steps>", "steps: it is filled twice"},
    };
    for (auto& [xml, message] : cases) {
        std::vector<std::string> errors;
        // The joined string lives until the end of this statement, so its pointer stays valid
        // throughout Read.
        Read((std::string("<Tables>") + xml + "</Tables>").c_str(), errors);
        ASSERT_EQ(errors.size(), 1u) << xml;
        EXPECT_NE(errors[0].find(message), std::string::npos) << errors[0];
    }
}

TEST(MasterTables, AreSentWithoutNoticesOfOtherDays) {
    // This holds as long as no notice in the tables covers 1 May of either year.
    for (const int year : {2019, 2100}) {
        std::string error;
        const auto tables = MasterTables::Load(SOURCE_FOLDER "/content/tables", DateTime(year, 5, 1), error);
        ASSERT_TRUE(tables) << error;
        EXPECT_TRUE(Json::Read<nSystemData>(tables->JsonText())->sysNotice->empty()) << year;
        EXPECT_FALSE(tables->Data().sysNotice->empty()) << "the server keeps the notices of all days";
    }
}

}  // namespace
